#pragma once

#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"

/// What the player's helpers are kept in, and who of them is called what.
inline HandyManSystem &Handymen() { return *PlayerData::Me->handyManSystem; }
inline RecordMap<Handyman> &Roster() { return Handymen().PlaceHandyman; }

/// What `OtherUserType` says.
enum Engagement { None, OnLostLand, AtResearch };
