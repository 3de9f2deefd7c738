#include "game/modes/museum/collection/MuseumPayment.h"

#include "game/app/NotYet.h"
#include "game/app/text/NumFormat.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Toast.h"

namespace Museum {

void PayCosts(Costs costs, std::string_view reason, std::function<void()> paid) {
	int diamonds = 0;
	for (const Cost &cost : costs)
		if (cost.type == PropType::Diamond) diamonds = NumFormat::Sum(diamonds, cost.count);
	std::erase_if(costs, [](const Cost &cost) { return cost.type == PropType::Diamond; });
	NotYet(); // the tournament's coins, which its service takes
	if (!costs.AreMet()) return Toast(Costs::NotEnough);
	auto take = [costs, paid = std::move(paid)] {
		costs.Take();
		paid();
	};
	if (diamonds < 1) return take();
	if (Purchase::CheckDiamonds(diamonds)) Purchase::PayDiamonds(diamonds, reason, take);
}

}
