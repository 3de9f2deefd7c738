#pragma once

#include "engine/base/Json.h"
#include "game/login/LoginWays.h"

/// What the game server tells of a player when he enters his area, and who takes over which part of it.
class LoginData {
public:
	/// Takes over all of it; or nothing, and gives false, when a member is missing or of the wrong kind. For another
	/// account than the device's last, the games are put aside first.
	static bool AnalysisLoginData(const Json &data, LoginKind kind);
	/// Whether there is something here that no backup holds of which this device knows.
	static bool HasUnsentGames();
	/// Since when the account waits for its deletion, in milliseconds; -1 or null for not at all.
	static void NoteDeletion(const Json &preUnregTime);
};
