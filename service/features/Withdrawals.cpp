// Diamonds that the game has promised by its own tables and records: a share's reward, the piggy bank.
#include "service/features/Diamonds.h"

namespace Service {

namespace {

Json Withdraw(Call &call) {
	int amount = call.body["diamonds"].Int();
	return amount < 1 ? Answer(Code::Faulty) : Diamonds::PayOut(call, amount, "withdraw");
}

const Added withdrawals({.routes = {{"/pay/withdraw", Withdraw}}});

} // namespace

} // namespace Service
