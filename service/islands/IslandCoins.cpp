// The nautical coins that the islands' produce is exchanged for. The request's token holds two scrambled counts.

#include "service/contests/Matches.h"
#include "service/payments/Ledger.h"

namespace Service {

namespace {

/// What the game holds, and what it wants. Letters that are no digits lead them.
std::optional<std::pair<int, int>> Unscramble(std::string_view text) {
	constexpr size_t Fillers = 4, Digits = 8, Size = 2 * Fillers + 3 * Digits;
	if (text.size() != Size) return {};
	int64_t counts[2] = {};
	for (size_t digit = 0; digit < Digits; digit++)
		for (size_t which : {0, 1}) {
			char c = text[Fillers + 3 * digit + which];
			if (c < '0' || c > 'f') continue;
			counts[which] = counts[which] * 16 + (c <= '9' ? c - '0' : c - 'a' + 10);
		}
	if (counts[0] > INT32_MAX || counts[1] > INT32_MAX) return {};
	return std::pair(int(counts[0]), int(counts[1]));
}

Json ExchangeCoins(Call &call) {
	constexpr int CoinsDisagree = 17733;
	int coin = Matches::Find(Matches::Islands).coin, held = Ledger::Balance(call.state, call.user, coin);
	auto counts = Unscramble(call.Token());
	if (!counts || counts->second < 1 || counts->second != call.body["debrisCount"].Int()) return Answer(Code::Faulty);
	if (Ledger::BookedWith(call, coin, call.Token()) > 0) return Answer(Code::Done).Set("count", held);
	if (counts->first != held) return Answer(CoinsDisagree).Set("count", held);
	Ledger::Credit(call.state, call.user, coin, counts->second, "islands", call.Token());
	return Answer(Code::Done).Set("count", Ledger::Balance(call.state, call.user, coin));
}

const Added islandCoins({.routes = {{"/match/exchangeNauticalCoin", ExchangeCoins}}});

} // namespace

} // namespace Service
