#include "service/payments/PiggyBank.h"

#include "service/payments/Ledger.h"

namespace Service {

namespace {

constexpr int Item = -200; ///< no item of the game's

bool IsKnown(Call &call) {
	return !call.state.store.Row("SELECT 1 FROM bookings WHERE user = ? AND item = ?", {call.user, Item}).IsNull();
}

/// Once, from a game that may have begun to save before the service took note of it.
Json Begin(Call &call) {
	int saved = call.body["diamonds"].Int(-1);
	if (saved < 0) return Answer(Code::Faulty);
	if (!IsKnown(call)) Ledger::SetBalance(call.state, call.user, Item, saved);
	return Answer(Code::Done);
}

const Added piggyBank({
    .routes = {{"/pay/savedDiamonds", Begin}},
    .login = PiggyBank::Tell,
});

} // namespace

void PiggyBank::Tell(Call &call, Json &data) {
	if (IsKnown(call)) data.Set("savedDiamonds", Ledger::Balance(call.state, call.user, Item));
}

bool PiggyBank::Put(Call &call, int diamonds) {
	if (!IsKnown(call) || Ledger::BookedWith(call, Item, call.Token()) != 0) return true;
	if (diamonds < 0) return Ledger::Spend(call.state, call.user, Item, -diamonds, "piggy bank", call.Token());
	Ledger::Credit(call.state, call.user, Item, diamonds, "piggy bank", call.Token());
	return true;
}

} // namespace Service
