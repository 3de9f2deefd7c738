#pragma once

#include "service/Feature.h"

/// What lies in a player's piggy bank, in the Ledger as an item of its own. So it cannot come back with an older save,
/// and a cancelled request takes both its lines along. The lines begin with what the game says that is in it.
namespace Service::PiggyBank {

/// Why diamonds are spent that go into it.
constexpr std::string_view Deposit = "存入钻石";

/// "savedDiamonds", once the service knows of them.
void Tell(Call &call, Json &data);

/// Notes once what this request has put in, or with a number below 0 taken out. False when there is too little.
bool Put(Call &call, int diamonds);

} // namespace Service::PiggyBank
