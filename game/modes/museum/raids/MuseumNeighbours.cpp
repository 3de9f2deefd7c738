/*
 * Fetches what the player sees of others: their museums, recommendations, search results and
 * records, and sends likes. Answers are kept in Museum, and each request first looks there, going
 * to the service only for what is absent or old. All of these reads go through WithNames, which
 * drops the kept answers after a change of language. Results arrive by callback, at once when
 * known and later otherwise, so callers must cope with both.
 */
#include "game/modes/museum/raids/MuseumNeighbours.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/raids/visits/MuseumRecommendPanel.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

#include <algorithm>
#include <utility>

namespace Museum {

using namespace NetServices;
using Rows = Requests;

/// Without what was told before he chose another language: it names the others in the old one.
static Museum &WithNames() {
	Museum &museum = *Museum::Instance;
	int language = System().language;
	// Stores the present language and compares the former one in a single step, so the clearing
	// happens once per change.
	if (std::exchange(museum.namedIn, language) == language) return museum;
	museum.museumOtherUserDataDic.Clear();
	museum.otherUserRecord.Clear();
	museum.searchPlayerCache.Clear();
	museum.recommendMuseumUser = {};
	// The player's own record is kept as an object and only its time is reset. Fetch and GetRecord
	// can go on using the pointer.
	museum.museumRecord->time = 0;
	return museum;
}

/// `then` gets null when it could not be had, of which the player has been told.
static void Fetch(int user, std::function<void(const std::shared_ptr<OtherUserData> &)> then, bool showLoading) {
	auto &museum = WithNames();
	auto *known = museum.museumOtherUserDataDic.Find(user);
	// Known data is updated in place, so everyone who holds the pointer sees the new state. Of an
	// unknown user, everything counts as stale.
	auto data = known ? *known : std::make_shared<OtherUserData>();
	auto stale = known ? data->NeedUpdate() : OtherUserData::Stale();
	// needUpdateMuseumInfo forces a request even when nothing is stale by itself.
	if (!stale.Any() && !museum.needUpdateMuseumInfo) return then(data);
	Request row = Rows::GetMuseumOtherUserData_2;
	row.cover = showLoading ? Request::Opens : Request::Unseen;
	auto answered = [=](const Json &answer) {
		// Entered among the known users only after a good answer, so a failure leaves no empty
		// entry behind.
		if (CodeOf(answer) == Codes::Done && answer["data"].IsObject()) {
			data->Init(answer["data"]);
			return then(Museum::Instance->museumOtherUserDataDic[user] = data);
		}
		if (answer.Has("data") && showLoading) HttpRequest::ShowRefusalAsQuestion(answer);
		// Called on failure too, because the visit has to reset its state then.
		then({});
	};
	// The flags ask only for the parts that are out of date.
	Json request = Asking::Data()
	                   .Set("otherUserID", user)
	                   .Set("obtainBaseInfo", stale.baseInfo)
	                   .Set("v2", stale.machines)
	                   .Set("v3", stale.exhibits);
	HttpRequest{.row = row, .arguments = {request}, .callback = answered}.Start();
}

void MuseumNeighbours::GetMuseumOtherUserData(int userID,
                                              std::function<void(const std::shared_ptr<OtherUserData> &)> then,
                                              bool showLoading) {
	// Here a failure ends silently: `then` is not called, so callers need no test for null.
	auto arrived = [=](const std::shared_ptr<OtherUserData> &data) {
		if (data) then(data);
	};
	Fetch(userID, arrived, showLoading);
}

void MuseumNeighbours::OpenMuseumPanelByOtherUser(int userID) {
	// Takes the null that GetMuseumOtherUserData would swallow. A view that cannot be parsed is
	// handled the same way.
	auto arrived = [](const std::shared_ptr<OtherUserData> &data) {
		auto view = data ? MuseumViewData::ParseReportData(data) : nullptr;
		if (view)
			MuseumPanel::Visit(view);
		else
			Museum::Instance->isRevenge = false; // or the next visit would be the revenge
	};
	Fetch(userID, arrived, true);
}

void MuseumNeighbours::OfferVisit(const NodeRef &item, const RankRow &row) {
	constexpr int Visit = 3061;
	int user = row.entry["userID"].Int();
	// The own row is ruled out twice, by its mark and by the user's ID, so nobody is offered a
	// visit to himself.
	bool isOther = user > 0 && !row.isOwn && AsText(user) != FileSaveData::UserID();
	item->At("Visit")->Show(isOther);
	if (!isOther) return;
	item->Find<Text>("Visit/Text")->text = Word(Visit);
	item->Find<Button>("Visit")->click.Set([user] { OpenMuseumPanelByOtherUser(user); });
}

// Finding others

/// A list that could not be had, which is null, or is empty is asked for again the next time.
void MuseumNeighbours::GetMuseumRecommendUser(std::function<void(const Json &)> then) {
	if (Json &known = WithNames().recommendMuseumUser; known.Size() > 0) return then(known);
	ServicesDataMethod::GetRecommendMuseumData([=](const Json &answer) {
		// A refusal hands on null, whereas a good answer without usable users hands on an empty
		// array.
		if (CodeOf(answer) != Codes::Done) return then({});
		// The list comes as a text that itself holds JSON, so it has to be parsed a second time.
		auto users = Json::Parse(answer["recommendUser"].AsText());
		Json &known = Museum::Instance->recommendMuseumUser;
		known = users && users->IsArray() ? *users : Json::Array();
		then(known);
	});
}

void MuseumNeighbours::OpenMuseumRecommendPanel() {
	GetMuseumRecommendUser([](const Json &users) {
		if (auto panel = Open<MuseumRecommendPanel>()) panel->Init(users);
	});
}

void MuseumNeighbours::SearchPlayer(const std::string &keyWord, std::function<void(const Json &)> then) {
	constexpr double Pause = 5;
	constexpr int TooSoon = 3391;
	auto &museum = WithNames();
	// Comes before the pause is tested, so a word searched before is answered at once, however
	// soon it is asked again.
	if (auto *known = museum.searchPlayerCache.Find(keyWord)) return then(*known);
	double now = TimeFormat::GetNowSecondsTime();
	// A new word 3 seconds after the last search is refused; from 5 seconds on it goes through.
	if (TimeFormat::Since(museum.searchPlayerTime) < Pause) return Toast(TooSoon);
	// Counted from the sending, so a second search is held back even while the first is
	// unanswered.
	museum.searchPlayerTime = now;
	auto done = [=](const Json &data) { then(Museum::Instance->searchPlayerCache[keyWord] = data); };
	Asking{.done = done}.Send(Rows::SearchMuseumPlayer, Asking::Data().Set("keyWord", keyWord));
}

void MuseumNeighbours::GetRecord(int userID, std::function<void(const std::shared_ptr<MuseumRecord> &)> then) {
	auto &museum = WithNames();
	// Both -1 and the player's own ID lead to his own record.
	std::string own = FileSaveData::UserID(), user = userID == -1 ? own : AsText(userID);
	// Looking up an unknown user leaves an empty entry, which the next line fills.
	auto record = user == own ? museum.museumRecord : museum.otherUserRecord[user];
	if (!record) record = museum.otherUserRecord[user] = std::make_shared<MuseumRecord>(false);
	if (!record->NeedUpdate()) return then(record);
	auto done = [=](const Json &data) {
		record->Init(data);
		then(record);
	};
	Asking{.done = done}.Send(Rows::GetMuseumRecord, Asking::Data().Set("userID", user));
}

void MuseumNeighbours::Like(std::function<void()> then) {
	constexpr size_t EachDay = 5;
	enum { Liked = 3166, EnoughForToday, LikedBefore, Failed };
	auto &museum = *Museum::Instance;
	int user = museum.museumViewData->userID;
	if (museum.museumViewData->IsOwn()) return;
	// Both refusals are decided here without asking the service: five likes a day, and one for
	// each user.
	if (museum.todayLikeUserList.size() >= EachDay) return Toast(EnoughForToday);
	if (Util::ArrayContain(museum.todayLikeUserList, user)) return Toast(LikedBefore);
	// The user is captured by value, since another museum may be on view when the answer comes.
	ServicesDataMethod::MuseumLike(user, [=](const Json &answer) {
		// Without any answer nothing is counted and `then` is not called, so the player can try
		// again.
		if (answer.IsNull()) return;
		if (CodeOf(answer) != Codes::Done) return Toast(Word(Failed) + Punctuation::Colon() + CodeOf(answer));
		auto &today = Museum::Instance->todayLikeUserList;
		if (Util::ArrayContain(today, user)) return; // he had tired of waiting, and asked once more
		Toast(Liked);
		today.push_back(user);
		then();
	});
}

}
