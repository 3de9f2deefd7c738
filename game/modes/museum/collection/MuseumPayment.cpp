/*
 * Splits a price into what a service has to confirm and what comes straight from the bag, and
 * takes the bag's part and runs `paid` in one callback.
 */
#include "game/modes/museum/collection/MuseumPayment.h"

#include "game/app/text/NumFormat.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Toast.h"

namespace Museum {

void PayCosts(Costs costs, std::string_view reason, std::function<void()> paid) {
	int diamonds = 0, coins = 0; // of the tournament; the bag has only a copy of them
	for (const Cost &cost : costs) {
		if (cost.type == PropType::Diamond) diamonds = NumFormat::Sum(diamonds, cost.count);
		if (ItemKind{cost.type, cost.id} == RankLists::CoinOf(RankLists::Tournament))
			coins = NumFormat::Sum(coins, cost.count);
	}
	// Diamonds leave the list before the check and before `take` copies it, so AreMet and Take
	// deal with the remaining costs and Purchase with the diamonds.
	std::erase_if(costs, [](const Cost &cost) { return cost.type == PropType::Diamond; });
	if (!costs.AreMet()) return Toast(Costs::NotEnough);
	auto take = [costs, paid = std::move(paid)] {
		costs.Take();
		paid();
	};
	constexpr int NoExchange = -1;
	if (diamonds > 0) {
		if (Purchase::CheckDiamonds(diamonds)) Purchase::PayDiamonds(diamonds, reason, take);
	} else if (coins > 0) {
		ServicesDataMethod::MatchConsume(RankLists::Tournament, coins, NoExchange, take);
	} else {
		take();
	}
}

}
