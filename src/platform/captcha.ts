// Shows the back ends that a person fills a form or saves a team. Whoever runs the app with such a test brings it, with `provideCaptcha`;
// without one, they are told of no token, and decide.

export type CaptchaAction = 'login' | 'signup' | 'forgot_password' | 'resend_email_verification' | 'save_team';

type Solve = (action: CaptchaAction) => Promise<string>;

let solve: Solve | undefined;

/** To be called before the first form is sent. */
export const provideCaptcha = (test: Solve | undefined) => {
  solve = test;
};

export const fetchCaptchaToken = async (action: CaptchaAction) => solve?.(action).catch(() => undefined);
