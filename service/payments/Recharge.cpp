// What a player has paid in all, for which the game gives rewards.

#include "service/payments/Orders.h"
#include "tables/accumulated_recharge_def.h"

namespace Service {

namespace {

constexpr const char *SumMember = "accumulateRecharge_6";

int64_t Sum(Call &call) {
	int64_t sum = 0;
	for (const Order &order : Orders::PaidBy(call.state, call.user)) sum += order.price;
	return sum;
}

Json TellSum(Call &call) {
	return Answer(Code::Done)
	    .Set("recharge", Sum(call))
	    .Set("data", call.state.keys.Encipher(Json::Object().Set("recharge", Sum(call))));
}

/// The rewards that the game asks about: one tier, and two goods of the exchange.
Json ConfirmExtra(Call &call) {
	enum { OfTier = 1, OfExchange, RareTier = 5, FirstRare = 15, SecondRare = 16 };
	int type = call.data["extrasType"].Int(), id = call.data["extrasID"].Int();
	auto *tier = type == OfTier && id == RareTier ? CSV::accumulated_recharge_def::ms_table.Find(id) : nullptr;
	bool agrees = tier ? Sum(call) >= tier->price() : type == OfExchange && (id == FirstRare || id == SecondRare);
	return Answer(agrees ? Code::Done : Code::Faulty);
}

const Added recharge({
    .routes = {{"/pay/accumulateRecharge", TellSum}, {"/pay/accumulateRechargeExtras", ConfirmExtra, Packed}},
    .login = [](Call &call, Json &data) { data.Set(SumMember, Sum(call)).Set("accumulateEndTime", 0); },
    .confirmed = [](Call &call, const Order &, Json &answer) { answer.Set(SumMember, Sum(call)); },
});

} // namespace

} // namespace Service
