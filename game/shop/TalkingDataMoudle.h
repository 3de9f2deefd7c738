#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/app/NotYet.h"

#include <string>
#include <string_view>

/// Reports on how the game is played.
class TalkingDataMoudle {
public:
	/// Every event on its way: its name, and the one value that goes with it. Nobody listens on a desktop computer.
	static inline Global<Signal<std::string_view, std::string_view, std::string_view>> Events;

	static void GameMonitorByKeyValuePair(std::string_view eventName, std::string_view key, std::string_view value) {
		(*Events)(eventName, key, value);
	}
	static void GameStartMonitor(std::string_view platform) { NotYet(); }
	static void GameEventMonitorNullPara(std::string_view eventName) { GameEventMonitor(eventName); }
	static void GameEventMonitor(std::string_view eventName) { GameMonitorByKeyValuePair(eventName, "", ""); }
	/// A fight against a boss begins, is won, or is lost.
	static void GameEventBegin(std::string_view fightName) { NotYet(); }
	static void GameEventWin(std::string_view fightName) { NotYet(); }
	static void GameEventFail(std::string_view fightName, std::string_view reason) { NotYet(); }
	/// A number for a purchase that begins now.
	static std::string CreateOrderID();
	/// The program goes to sleep or ends.
	static void Pause() { NotYet(); }
};
