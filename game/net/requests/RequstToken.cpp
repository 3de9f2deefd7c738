/*
 * Hands out a backed-up token once more, or else draws a new one from the system's random device.
 */
#include "game/net/requests/RequstToken.h"

#include <random>
#include <utility>

void RequstToken::Renew() {
	int backup = std::exchange(backRequstToken, -1);
	currentRequstToken = backup >= 1 ? backup : RequstToken().currentRequstToken;
}

int RequstToken::Draw(int low, int high) {
	std::random_device device;
	// The distribution includes its upper end, so Draw(0, 3) gives 0, 1 or 2; `low` must be below
	// `high`.
	return std::uniform_int_distribution(low, high - 1)(device);
}
