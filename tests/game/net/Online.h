#pragma once

#include "engine/base/Json.h"
#include "tests/Game.h"

#include <functional>
#include <map>
#include <string>

/// For tests that need the game service:
///
///     Online::LogIn(game, 500);    // starts the service and logs in with so many diamonds; after a restart, again
///     …  game.Pass(0.1);           // an answer comes in the frame after its request
///     EXPECT_EQ(Online::Diamonds(), 480);
namespace Online {

/// Sends the requests of a login, as an outside identity in the first area, and takes over user, tokens, diamonds and
/// whether there is mail. Some frames pass. With diamonds below 0 the account keeps what it has. Gives the login data.
Json LogIn(Game &game, int diamonds = -1, const std::string &identity = "ann");

/// What the service holds for the player who is logged in.
int Diamonds();
/// All of it by name, such as "item 200", "tries 102" or "score 305"; nothing that changes with time alone.
std::map<std::string, int64_t> Holdings();
/// The rest of a play's line "service …" (docs/service.md), which must succeed.
void Do(const std::string &command);

/// Nobody hears of that path's next request, nor of its repetition: each connection breaks after a minute.
void Lose(const std::string &path);

/// Sends a request and lets frames pass until it calls back. Nothing when it has not after so many seconds.
std::optional<Json> Await(const std::function<void(std::function<void(const Json &)>)> &send, double seconds = 2);

} // namespace Online
