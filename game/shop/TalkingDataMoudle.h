#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/Signal.h"

#include <string>
#include <string_view>
#include <vector>

/// Reports on how the game is played. They never leave the machine and are not stored: only who listens to `Events`
/// hears of them. A report changes nothing and never fails.
class TalkingDataMoudle {
public:
	struct Event {
		std::string name;
		double value = 0; ///< the price, for payments
		Json parameters;  ///< an object, or null for none

		/// Most events have one parameter: what was done, and a label.
		std::string Action() const;
		std::string Label() const;
	};
	static Global<Signal<const Event &>> Events;

	/// A number for a purchase that begins now.
	static std::string CreateOrderID();
	/// The program begins, goes to sleep or ends. There is no SDK whose session they would mark.
	static void GameStartMonitor(std::string_view platform) {}
	static void Pause() {}

	/// With a snapshot of the player, and without anything.
	static void GameEventMonitor(std::string_view eventName);
	static void GameEventMonitorNullPara(std::string_view eventName);
	static void GameMonitorByKeyValuePair(std::string_view eventName, std::string_view key, std::string_view value);
	static void GameMonitorByKeyValuePair(std::string_view eventName, const std::vector<std::string> &keys,
	                                      const std::vector<Json> &values);
	static void GameMonitorByKeyValuePair(std::string_view eventName, Json parameters);

	static void GamePayEventMonitor(std::string_view eventName, std::string_view shopName, float price);
	static void GamePayEventMonitor(std::string_view eventName, std::string_view shopName, float price, int count);
	static void GamePurchaseMonitor(std::string_view shopName, int count, int price);

	static void GameEventBegin(std::string_view fightName);
	static void GameEventWin(std::string_view fightName);
	static void GameEventFail(std::string_view fightName, std::string_view reason = {});
};
