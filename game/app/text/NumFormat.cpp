/*
 * Adds counts without passing the largest one, and shortens big numbers.
 */
#include "game/app/text/NumFormat.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "tables/game_para.h"

#include <algorithm>
#include <limits>

static bool CanAdd(double amount) {
	// Without this row any amount from 0 up is accepted.
	const CSV::game_para *limit = CSV::game_para::Get(17);
	return amount >= 0 && (!limit || amount <= limit->para());
}

int NumFormat::DataSum(int A, int B) {
	// Summed in 64 bits, so two large counts stop at Largest and do not wrap.
	int64_t sum = int64_t(A) + (CanAdd(B) ? B : 0);
	return int(std::min<int64_t>(sum, Largest));
}

float NumFormat::DataSum(float A, float B) { return std::min(CanAdd(B) ? A + B : A, float(Largest)); }

std::string NumFormat::NumStringFormat(int num) { return num > 9999 ? Fixed(float(num) / 1000, 2) + "k" : AsText(num); }
