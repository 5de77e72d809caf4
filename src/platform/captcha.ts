// Proves to the back ends that a person fills in a form or saves a team. A captcha can be added with `provideCaptcha`. Without one, no
// token is sent, and the back ends decide.

export type CaptchaAction = 'login' | 'signup' | 'forgot_password' | 'resend_email_verification' | 'save_team';

type Solve = (action: CaptchaAction) => Promise<string>;

let solve: Solve | undefined;

/** To be called before the first form is sent. */
export const provideCaptcha = (solver: Solve | undefined) => {
  solve = solver;
};

export const fetchCaptchaToken = async (action: CaptchaAction) => solve?.(action).catch(() => undefined);
