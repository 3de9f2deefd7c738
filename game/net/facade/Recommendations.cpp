/*
 * Keeps two shop offers in the login record current by checking about once a second whether one is
 * due for replacement and asking the service for the next. A timed answer is stored at once unless
 * its panel is open, in which case it waits in a cache; a fixed answer takes the way through its
 * cache each time. The caches are tried every frame and emptied once the panel is closed. Two
 * flags keep the regular check from asking again while an answer is outstanding.
 */
#include "game/net/facade/Recommendations.h"

#include "engine/net/Network.h"
#include "game/app/text/TimeFormat.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/world/mainscreen/MainPanel.h"

using namespace NetServices;

Global<Ref<Recommendations>> Recommendations::Me;

namespace {

constexpr const char *TimedPanel = "RecommendPanel", *FixedPanel = "FixedRecommendPanel";
constexpr const char *Runs = "0", *IsOver = "1"; ///< states of the timed offer
constexpr int NextInTurn = 1;                    ///< why it is asked for

recommendMsg &Timed() { return FileSaveData::Me->GSystem.LoginCallBack.recommend; }
fixedRecommendMsg &Standing() { return FileSaveData::Me->GSystem.LoginCallBack.fixedRecommend; }
bool IsOnline() { return FileSaveData::Me->GSystem.IsLogin && Network::Reachable(); }

/// Whether the sum of these milliseconds of the service lies two seconds back.
bool IsDue(const std::string &time, const std::string &after = "0") {
	constexpr int ZoneAndMargin = 28802;
	// Both texts are milliseconds and are added before the division: "10000" and "5000" make 15
	// seconds. A text that is not a number is never due.
	auto start = ReadDouble(time), more = ReadDouble(after);
	return start && more &&
	       std::floor((*start + *more) / 1000) + ZoneAndMargin <= double(TimeFormat::GetLocalTimeStamp());
}

void ShowButtons() {
	if (MainPanel::Me) MainPanel::Me->SetRecommendButton();
}

/// False, and the pack is empty, when it is none.
bool ReadPack(const Json &given, Records<recommendUnit> &pack) {
	pack.clear();
	Json units = Payload::Unquoted(given);
	if (!units.IsArray() || !std::ranges::all_of(units.Elements(), &Json::IsObject)) return false;
	for (const Json &unit : units.Elements())
		pack.push_back(std::make_shared<recommendUnit>(unit["type"].Int(), unit["id"].Int(), unit["state"].Int(),
		                                               unit["limitType"].Int(), unit["limitCount"].Int()));
	return true;
}

void TakeTimes(const Json &answer) {
	Timed().recommendEndTime = answer["recommendEndTime"].AsText();
	Timed().state = answer["state"].AsText();
	Timed().cd = answer["cd"].AsText();
}

void TakeTimedOffer(const Json &answer) {
	// An empty pack makes UpdateRecommend ask again at the next full minute.
	if (!answer.Has("state") || !answer.Has("cd")) return Timed().recommendPack.clear();
	if (!ReadPack(answer["recommendPack"], Timed().recommendPack)) return;
	TakeTimes(answer);
	TalkingDataMoudle::GameMonitorByKeyValuePair("推送_随机推送", "获取推送", "*");
}

void TakeFixedOffer(const Json &answer) {
	Json data = Payload::Unquoted(answer["data"]);
	if (CodeOf(answer) != Codes::Done || !data.Has("startTime") || !data.Has("intervalTime"))
		return Standing().recommendPack.clear();
	if (!ReadPack(data["recommendPack"], Standing().recommendPack)) return;
	Standing().startTime = data["startTime"].AsText();
	Standing().intervalTime = data["intervalTime"].AsText();
	TalkingDataMoudle::GameMonitorByKeyValuePair("推送_固定推送", "获取推送", "*");
}

void TakeHeldOffer(const Json &answer) {
	std::string state = answer["state"].AsText();
	// A running offer is taken whole. One that is over brings only its times, so the pack that was
	// on the screen remains; anything else clears the offer.
	if (state == Runs && CodeOf(answer) == Codes::Done) return TakeTimedOffer(answer);
	if (state == IsOver) return TakeTimes(answer);
	Timed().recommendPack.clear();
	Timed().state.clear();
}

} // namespace

void ServicesDataMethod::GetNewRecommend(int flag) {
	if (Recommendations::Me) Recommendations::Me->GetNewRecommend(flag);
}

void Recommendations::Frame() {
	// Time goes on adding up while a panel is open, so the check comes right after it closes.
	timer += Clock::Step();
	if (timer >= 1 && !LoadPanel::PanelIsActive(TimedPanel) && !LoadPanel::PanelIsActive(FixedPanel)) {
		timer = 0;
		UpdateRecommend();
		UpdateFixedRecommend();
		ShowButtons();
	}
	CacheSetToData();
}

void Recommendations::UpdateRecommend() {
	recommendMsg &offer = Timed();
	if (ing || offer.recommendEndTime.empty() || !IsOnline()) return;
	if (offer.recommendPack.empty()) {
		// The check runs about once a second, so this asks roughly once a minute while there is no
		// pack.
		if (TimeFormat::GetLocalNowDateTime().second == 0) GetNewRecommend(NextInTurn);
		return;
	}
	if (offer.state == Runs && IsDue(offer.recommendEndTime)) {
		// The offer ends first, and the next is asked for only when the cd has passed as well.
		offer.state = IsOver;
		ShowButtons();
	}
	if (offer.state == IsOver && IsDue(offer.recommendEndTime, offer.cd)) GetNewRecommend(NextInTurn);
}

void Recommendations::UpdateFixedRecommend() {
	const fixedRecommendMsg &offer = Standing();
	if (ing2 || offer.recommendPack.empty() || !IsDue(offer.startTime, offer.intervalTime) || !IsOnline()) return;
	// Set before the request starts, since its answer is what clears it.
	ing2 = true;
	Asks{Requests::getNewFixedRecommend}([self = Ref(this)](const Json &answer) { self->TakeFixedRecommend(answer); });
}

void Recommendations::GetNewRecommend(int flag) {
	if (!Network::Reachable()) return;
	ing = true;
	Asks{Requests::getNewRecommend}(flag, [self = Ref(this)](const Json &answer) { self->TakeRecommend(answer); });
}

void Recommendations::TakeRecommend(const Json &answer) {
	ing = false;
	bool isDone = CodeOf(answer) == Codes::Done;
	if (isDone && !answer.Has("recommendPack")) return Timed().recommendPack.clear();
	// The same end time means the offer already held, so nothing is touched.
	if (isDone && (!answer.Has("recommendEndTime") || answer["recommendEndTime"].AsText() == Timed().recommendEndTime))
		return;
	if (LoadPanel::PanelIsActive(TimedPanel)) {
		// The state is stored at once although the pack has to wait for the panel to close.
		if (isDone) Timed().state = answer["state"].AsText();
		recommendCache = answer;
		return;
	}
	isDone ? TakeTimedOffer(answer) : Timed().recommendPack.clear();
	ShowButtons();
}

void Recommendations::TakeFixedRecommend(const Json &answer) {
	ing2 = false;
	fixedRecommendCache = answer;
	// Applies the answer right away if the panel is closed; otherwise a later frame does.
	CacheSetToData();
}

void Recommendations::CacheSetToData() {
	if (recommendCache && !LoadPanel::PanelIsActive(TimedPanel)) {
		// The cache is emptied as it is read, so an answer is applied once.
		TakeHeldOffer(*std::exchange(recommendCache, {}));
		ShowButtons();
	}
	if (fixedRecommendCache && !LoadPanel::PanelIsActive(FixedPanel)) {
		TakeFixedOffer(*std::exchange(fixedRecommendCache, {}));
		ShowButtons();
	}
}
