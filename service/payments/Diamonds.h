#pragma once

#include "service/Feature.h"

/// Every player's diamonds, in the Ledger.
namespace Service::Diamonds {

constexpr int ItemType = 200, Item = 200;
constexpr int TooFew = 10602; ///< an answer's code

int Balance(State &state, int64_t user);
/// Adds a line, up to the largest count that the game can show. Nothing for an amount below 1.
void Credit(State &state, int64_t user, int64_t amount, std::string_view reason, const std::string &token = {});
/// Whether anything was ever credited for that reason.
bool HasGot(State &state, int64_t user, std::string_view reason);
/// Whether the ledger has a line of this very request.
bool IsRepeated(Call &call);
/// Credits a request once, however often it comes. The answer tells what was "credited", and the "diamonds" there are.
Json PayOut(Call &call, int amount, std::string_view reason);
/// False, and nothing is taken, when there are too few. With the token and the amount of an earlier spend it is that
/// spend again: true, and nothing more is taken.
bool Spend(State &state, int64_t user, int amount, std::string_view reason, const std::string &token = {});
/// The answer to that: there are too few, and how many "diamonds" there are.
Json Refuse(Call &call, int code = TooFew);

} // namespace Service::Diamonds
