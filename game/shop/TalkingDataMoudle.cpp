/*
 * Reports what happens in play as named events, each with a number and a Json of parameters, to
 * whoever listens to Events. The reporters differ only in what they gather; they all end in Send,
 * which calls the gathering function and the listeners in one go before it returns. Money, world
 * time and the hero's state are read at that moment from the save data, so a report shows the game
 * as it stands during the call.
 */
#include "game/shop/TalkingDataMoudle.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"

Global<Signal<const TalkingDataMoudle::Event &>> TalkingDataMoudle::Events;

namespace {

constexpr const char *NotSent = "自定义事件上传失败";

/// The parameters are only gathered when somebody listens.
template<class Gather> void Send(std::string_view name, double value, Gather gather) try {
	// Gathering and listening both happen inside the try, so a std::exception from either ends as
	// a log line and does not reach the game code that reported.
	if (!TalkingDataMoudle::Events->Empty()) (*TalkingDataMoudle::Events)({std::string(name), value, gather()});
} catch (const std::exception &) {
	Log::Error(NotSent);
}

std::string WorldTime() {
	return TimeFormat::GetTimeFormat_2(PlayerData::GetWorldInfo()->TheWorldTimeLong, "日时分", "");
}

// Works on its own copy of the parameters and hands it on, so it can wrap a temporary. Diamonds
// and the sum paid in belong to the account, gold to the hero.
Json WithMoney(Json parameters) {
	const GameProperty &account = FileSaveData::Me->GProperty;
	return parameters.Set("钻石", account.Diamond)
	    .Set("充值金额", account.InvestMoney)
	    .Set("金币", PlayerData::GetHero()->Gold);
}

/// Asking for a highest value brings the present one into line with it, which a report must not do.
float Highest(int attribute) {
	HeroInfo &hero = *PlayerData::GetHero();
	// A hero with ID 0 is not asked at all and counts as 0.
	if (hero.ID == 0) return 0;
	// The whole hero is copied, so whatever the query writes into it is undone. As `hero` is a
	// reference, the assignment below writes the old state back into the save.
	HeroInfo before = hero;
	float value = Hero::GetHeroAttrib(attribute, true);
	hero = std::move(before);
	return value;
}

// One flat object with twelve keys. Having more than one, it leaves Action and Label of the event
// empty.
Json Snapshot() {
	constexpr std::pair<const char *, int> Materials[] = {{"石块", 10000}, {"木材", 10002}, {"铁矿", 10009}};
	constexpr std::pair<const char *, int> Attributes[] = {{"生命上限", 1}, {"精神上限", 2}, {"饱食上限", 3}};
	Json player = WithMoney(Json::Object().Set("通关时间", WorldTime()));
	for (auto [name, id] : Materials) player.Set(name, BackpackModule::GetPropNum(PropType::Material, id));
	for (auto [name, id] : Attributes) player.Set(name, Highest(id));
	return player.Set("主角强化等级", PlayerData::GetHero()->StrengthenLv).Set("版本号", MainApp::Version);
}

// The fight becomes part of the event's name, not a parameter: "事件开始_" and "A" give "事件开始_A". The
// only parameter is the time, which Label therefore returns.
void SendFight(std::string what, std::string_view fightName) {
	Send(what.append(fightName), 0, [] { return Json::Object().Set("游戏时间", WorldTime()); });
}

} // namespace

std::string TalkingDataMoudle::Event::Action() const {
	// With no parameter, or with several, there is no single pair to name, and the text is empty.
	return parameters.Size() == 1 ? parameters.Members()[0].first : "";
}

std::string TalkingDataMoudle::Event::Label() const {
	return parameters.Size() == 1 ? parameters.Members()[0].second.AsText() : "";
}

std::string TalkingDataMoudle::CreateOrderID() {
	constexpr int64_t Ticks = 10'000'000;      ///< in a second
	constexpr int64_t UntilThen = 62135596800; ///< seconds from the year 1 to 1970
	// Local time in ticks, followed by six random digits. Second 0 of 1970 gives
	// 621355968000000000 and then, say, 123456: 24 digits, too many for a 64-bit number, so the
	// two parts are joined as text. Time counts in whole seconds here, so only the random digits
	// tell apart two orders of the same second.
	return AsText((int64_t(Clock::LocalDate()) + UntilThen) * Ticks) + AsText(RandomUtil::Range(100000, 999999));
}

void TalkingDataMoudle::GameEventMonitor(std::string_view eventName) { Send(eventName, 0, Snapshot); }

void TalkingDataMoudle::GameEventMonitorNullPara(std::string_view eventName) {
	GameMonitorByKeyValuePair(eventName, Json());
}

void TalkingDataMoudle::GameMonitorByKeyValuePair(std::string_view eventName, std::string_view key,
                                                  std::string_view value) {
	// Capturing by reference is enough, because Send has finished with the function when it
	// returns.
	Send(eventName, 0, [&] { return Json::Object().Set(key, value); });
}

void TalkingDataMoudle::GameMonitorByKeyValuePair(std::string_view eventName, const std::vector<std::string> &keys,
                                                  const std::vector<Json> &values) {
	Send(eventName, 0, [&] {
		Json parameters = Json::Object();
		// Keys and values are paired by position. With three keys and two values at() throws, Send
		// catches it and the whole event is dropped; surplus values are ignored.
		for (size_t i = 0; i < keys.size(); i++) parameters.Set(keys[i], values.at(i));
		return parameters;
	});
}

void TalkingDataMoudle::GameMonitorByKeyValuePair(std::string_view eventName, Json parameters) {
	Send(eventName, 0, [&] { return parameters; });
}

void TalkingDataMoudle::GamePayEventMonitor(std::string_view eventName, std::string_view shopName, float price) {
	Send(eventName, price, [&] { return WithMoney(Json::Object().Set("购买商品", shopName).Set("商品价格", price)); });
}

void TalkingDataMoudle::GamePayEventMonitor(std::string_view eventName, std::string_view shopName, float price,
                                            int count) {
	// The event's value is the price as given, not multiplied: price 6 and count 3 report 6. Of
	// the money only the diamonds are added.
	Send(eventName, price, [&] {
		return Json::Object()
		    .Set("购买商品", shopName)
		    .Set("商品价格", price)
		    .Set("商品数量", count)
		    .Set("钻石", FileSaveData::Me->GProperty.Diamond);
	});
}

void TalkingDataMoudle::GamePurchaseMonitor(std::string_view shopName, int count, int price) {
	Send("付费点", price, [&] {
		return WithMoney(Json::Object().Set("购买商品", shopName).Set("购买数量", count).Set("商品价格", price));
	});
}

void TalkingDataMoudle::GameEventBegin(std::string_view fightName) { SendFight("事件开始_", fightName); }
void TalkingDataMoudle::GameEventWin(std::string_view fightName) { SendFight("事件完成_", fightName); }
void TalkingDataMoudle::GameEventFail(std::string_view fightName, std::string_view) {
	SendFight("事件失败_", fightName);
}
