// Diamonds that the game has promised by its own tables and records: a share's reward, the piggy bank.
#include "service/payments/Diamonds.h"
#include "service/payments/PiggyBank.h"

namespace Service {

namespace {

Json Withdraw(Call &call) {
	int amount = call.body["diamonds"].Int();
	if (amount < 1) return Answer(Code::Faulty);
	if (call.body["isSaved"].Bool() && !PiggyBank::Put(call, -amount)) return Answer(Diamonds::TooFew);
	return Diamonds::PayOut(call, amount, "withdraw");
}

const Added withdrawals({.routes = {{"/pay/withdraw", Withdraw}}});

} // namespace

} // namespace Service
