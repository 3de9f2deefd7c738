#pragma once

/// The private half of the service key in content/settings.json. It protects nothing: tests play the game
/// service with it.
inline constexpr const char *DevelopmentKey = R"(-----BEGIN RSA PRIVATE KEY-----
MIICXgIBAAKBgQDjcbJLtDqw6QG/aoG/frIue48W0cNqBLy0EuI2Q/W+JRvlSV94
WKDxOKxQcaAB5gc60Il/rGzYftdmj6EIA/1qVE9cmNNoT9xJo3DiBnuGd+2SrQXZ
VTqbVW2Mq2WC3yNi8Swk2+ZtxCGLjOXUnYYCyYkpa5qNpFuKyUZyCvbRtQIDAQAB
AoGAL88me2NXMvjHtUTeITKwobS3T0SonxB/2hpeEqoWbfG++2OA/fsjWZFgJ0i7
KasAugw72uqTtq5y+MwYPWcZTWsU0dO9wSCQVk4oezgOHVnpWUClhi4gkWhW+QQ1
WnUnk7KEZbNa8DVoUGKBtY/Rx+xoQaUYHK00xi7KeyR0aAECQQD1+Xj5K69Hw2UR
UDXUdyQRnVFLNC4yw6S/qWM2LcB2hzlzb8PH2h6XwgO6xsNXSpUX/gED+3ZONyIz
ZSB1lNGVAkEA7LbgMaa9hdcOOYvVg5vr6efVkDmbTvBIL1RXVgdR0rfyTDqXWGv7
nhd4KJrnUpVgDNH1UD+doVbkNTxp+/g3oQJBAM/jCdAlkJ2pUZkBXo10KELO3+8c
adMzsODfq18V6e0DOpYKpsAY4/RE4FwSMvRqr3m4jmksNP/D7x7a4EUgAsUCQQDK
8WK2zshvxde5OIyeoAAbcpqjYvAnNlP81+dkpzPcX75I4na85R89A8wNq/ik0dIe
S6dw3ImNOEzA44HN95nhAkEAqZZKPpTqSS4PI35aMKwCWkg9IH9899wCCBV6DB1K
xNdgwd2mWqdIggGZRlwT3aub1O1s2pSPcTwD4FWJPzC+2A==
-----END RSA PRIVATE KEY-----
)";
