/** Sent with the request for the server list. */
export const CLIENT_BUILD_VERSION_NUMBER = 20200818;
