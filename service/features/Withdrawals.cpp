// Diamonds that the game has promised by its own tables and records: a share's reward, the piggy bank.
#include "service/features/Diamonds.h"

namespace Service {

namespace {

Json Withdraw(Call &call) {
	int amount = call.body["diamonds"].Int();
	if (amount < 1) return Answer(Code::Faulty);
	Diamonds::Credit(call.state, call.user, amount, "withdraw");
	return Answer(Code::Done);
}

const Added withdrawals({.routes = {{"/pay/withdraw", Withdraw}}});

} // namespace

} // namespace Service
