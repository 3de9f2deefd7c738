#pragma once

#include "service/Feature.h"

/// What only the service gives and takes: the diamonds, and the coins of the rank lists, each by its item's id. A
/// balance is the sum of a player's lines, and never below 0.
namespace Service::Ledger {

int Balance(State &state, int64_t user, int item);
/// Adds a line, up to the largest count that the game can show. Nothing for an amount below 1.
void Credit(State &state, int64_t user, int item, int64_t amount, std::string_view reason,
            const std::string &token = {});
/// False, and nothing is taken, when there is too little. With the token and the amount of an earlier spend it is that
/// spend again: true, and nothing more is taken.
bool Spend(State &state, int64_t user, int item, int amount, std::string_view reason, const std::string &token = {});
/// Sets it right behind the game's back.
void SetBalance(State &state, int64_t user, int item, int balance);
/// What the lines of that request add up to.
int64_t BookedWith(Call &call, int item, const std::string &token);

} // namespace Service::Ledger
