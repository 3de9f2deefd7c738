#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// The game's peer for a desk: accounts, diamonds, mail, orders, rank lists and backups, behind free ports of
/// 127.0.0.1. It runs on threads of the game's process, reads the tables, and knows nothing else of the game
/// (docs/service.md). These functions belong to the main thread.
namespace Service {

class State;

struct Options {
	std::string folder;                ///< where it keeps its state
	std::string payloadKey, payloadIV; ///< of the cipher that it shares with the game
	double date = 0;                   ///< seconds since 1970 in UTC
	std::optional<uint64_t> seed;      ///< makes its chance repeatable
};

struct Addresses {
	std::string game, accounts; ///< paths are put behind them
	std::string tables, files;  ///< these end in '/'
	std::string host;
	int gatePort = 0;
};

/// Begins with the start on another thread, so that Start has less to wait for.
void Prepare(Options options);
/// Nothing, and a report, when it cannot start. It ends with the game.
std::optional<Addresses> Start(Options options);
bool IsRunning();
/// Whether its data was damaged and an earlier state took its place; told once.
bool HasGoneBack();
/// The device has had a player who logged in. A service that knows nobody has lost him.
void ExpectAPlayer();
/// Its time stands still between two calls.
void SetDate(double secondsSince1970);
/// The part of a text in all languages that the player reads.
void SetLanguage(int part);

/// Works on its state as one change, which is stored when this returns. False when it does not run, or the change
/// failed. For the desk host and for tests; no route offers this.
bool Change(const std::function<void(State &)> &change);
/// Carries out the rest of a play's line "service …". Nothing when it succeeded, else the reason why it did not.
std::optional<std::string> Do(std::string_view command);
/// Sends a message to a user's game connection. False when he has none.
bool Push(int64_t user, const std::string &route, const Json &body);

} // namespace Service
