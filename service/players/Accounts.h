#pragma once

#include "service/Feature.h"

/// Who may play: accounts with a name and a password or with an outside identity, and their access tokens.
namespace Service::Accounts {

constexpr int64_t TokenLife = Day;

/// Whether the request's access token is alive and belongs to the account and the player that the request names. Notes
/// both in the call.
bool Admits(Call &call, Access access);

} // namespace Service::Accounts
