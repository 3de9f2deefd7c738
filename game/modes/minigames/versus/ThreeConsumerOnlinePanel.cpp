/*
 * Leads the player from a search, or from a match that still runs, into play and out again. Clicks
 * send requests, and the server's pushes carry out the moves on the match and its table.
 * matchState steers this: Await becomes Matching with a search and InGame in Enter, and
 * StopMatching sets it back to Await. A found match arrives as a push and waits in matchData until
 * the search task picks it up, while currentMatch holds a running one that the player may rejoin
 * or quit. Callbacks may outlive the panel, so those that use it hold a Ref and test it first.
 */
#include "game/modes/minigames/versus/ThreeConsumerOnlinePanel.h"

#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/modes/minigames/ThreeConsumerBase.h"
#include "game/modes/minigames/versus/MatchTable.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(ThreeConsumerOnlinePanel)
SCREEN(ThreeConsumerOnlinePanel, .world = [] { return 0.01f; })

using enum NetServices::EventCode;
using NetServices::CodeOf;
using NetServices::GameServerService;

namespace {

enum : int {
	LooksForOpponent = 8200,
	HasLeft = 8204,
	IsBack = 8205,
	CannotPick = 8206, ///< four reasons
	CannotUse = 8210,  ///< five reasons
	// Equals CannotUse + 4, so a refusal with the fifth code shows the same text as the check made
	// before sending.
	UsedUp = 8214,     ///< the last of them
	Maintenance = 8215,
	TryLater = 8216,
};

constexpr auto Tiles = NetServices::MatchType::ThreeConsumer;
constexpr int Sendings = 3;
constexpr const char *Maintained = "30000";

/// A refusal is one of several codes in a row, each with its text.
void TellRefusal(const Json &answer, int firstCode, int codes, int firstText) {
	int reason = answer["code"].Int() - firstCode;
	if (reason >= 0 && reason < codes) Toast(firstText + reason);
}

} // namespace

void ThreeConsumerOnlinePanel::Created() {
	table = Find<MatchTable>("Content");
	table->tapped = [this](const Card &card) { OnClickCardItem(card); };
	table->pressed = [this](int tool) { OnClickFunction(tool); };
	OnClick("Match/MatchButton", &ThreeConsumerOnlinePanel::OnClickMatchButton);
	OnClick("ContinieGame/TrueBtn", &ThreeConsumerOnlinePanel::OnClickReintoGame);
	OnClick("ContinieGame/FalseBtn", &ThreeConsumerOnlinePanel::OnClickQuitGame);
	for (const char *button : {"Match/Ret", "Content/Ret", "Content/System/Function/3", "Maintain/TrueBtn"})
		OnClick(button, &ThreeConsumerOnlinePanel::OnClose);
}

void ThreeConsumerOnlinePanel::FirstFrame() { InitContinueGamePanel(); }

ThreeConsumerOnlinePanel::Callback
ThreeConsumerOnlinePanel::Then(void (ThreeConsumerOnlinePanel::*handler)(const Json &answer)) {
	// Wraps a method as a callback that does nothing once the panel is gone.
	return [self = Ref(this), handler](const Json &answer) {
		if (self) ((*self).*handler)(answer);
	};
}

// Tells a request that got no usable answer from one that the server refused. It also shows the
// message, so callers just return.
bool ThreeConsumerOnlinePanel::IsLost(const Json &answer) {
	bool isLost = answer.IsNull() || answer.Has("fail");
	if (isLost) ShowMaintenance(TryLater);
	return isLost;
}

void ThreeConsumerOnlinePanel::ShowMaintenance(int text) {
	// Puts the state back to Await in a running match too: pushes of the match are then ignored,
	// and closing the panel sends no QuitMatch.
	StopMatching();
	At("Maintain")->Show(true);
	SetText("Maintain/Desc", Word(text));
}

// A match that still runs

void ThreeConsumerOnlinePanel::InitContinueGamePanel() {
	(void)*GameServerService::Instance; // its first use prepares the requests
	Open<LoadingPanel>();
	NetServices::NetworkRequestManager::Instance->GetMatch(Tiles, Then(&ThreeConsumerOnlinePanel::RunningMatchTold),
	                                                       Sendings);
}

void ThreeConsumerOnlinePanel::RunningMatchTold(const Json &answer) {
	LoadPanel::ClosePanel("LoadingPanel");
	if (IsLost(answer)) return;
	// Comes before the codes are looked at, because the listeners are needed for a new search even
	// when no match is running.
	InitEvent();
	if (CodeOf(answer) == Maintained) return ShowMaintenance(Maintenance);
	if (CodeOf(answer) != "10000") return;
	// The data may be embedded or JSON text. Text that cannot be parsed and data without an id
	// both leave currentMatch null, which hides the question.
	auto match = answer["data"].IsText() ? Json::Parse(answer["data"].Text()) : answer["data"];
	currentMatch = match && match->Has("id") ? *match : Json();
	At("ContinieGame")->Show(!currentMatch.IsNull());
}

void ThreeConsumerOnlinePanel::OnClickReintoGame() {
	if (currentMatch.IsNull()) return;
	Open<LoadingPanel>();
	auto entered = [self = Ref(this)](const Json &answer) {
		// Closed before the check of `self`, so that the loading panel does not stay when this one
		// is gone.
		LoadPanel::ClosePanel("LoadingPanel");
		if (!self || self->IsLost(answer)) return;
		if (CodeOf(answer) != "10000") return Toast(Word(Words::ErrorCode) + CodeOf(answer));
		self->Enter(std::exchange(self->currentMatch, {}));
	};
	Json content = Json::Object().Set("matchID", currentMatch["id"].Int());
	NetServices::NetworkRequestManager::Instance->SendEvent(ThreeConsumer_Add, "", content.Write(), entered, Sendings);
}

void ThreeConsumerOnlinePanel::OnClickQuitGame() {
	At("ContinieGame")->Show(false);
	// Emptied at once, so a later click on rejoin finds no match that was already given up.
	if (Json match = std::exchange(currentMatch, {}); !match.IsNull())
		NetServices::NetworkRequestManager::Instance->QuitMatch(
		    Tiles, match["id"].Int(), [](const Json &) {}, Sendings);
}

// Looking for an opponent

void ThreeConsumerOnlinePanel::OnClickMatchButton() {
	// The button starts a search or cancels it. Once matchData has come, neither branch applies,
	// and a late click cannot cancel a match that is about to open.
	if (matchState == MatchState::Matching && matchData.IsNull()) {
		StopMatching();
		NetServices::NetworkRequestManager::Instance->CancelMatch(
		    Tiles, [](const Json &) {}, Sendings);
	} else if (matchState == MatchState::Await) {
		matchState = MatchState::Matching;
		search++;
		SetText("Match/MatchButton/Text", Word(Words::Cancel));
		Run(AwaitStartGame(), "search");
		NetServices::NetworkRequestManager::Instance->Match(Tiles, Then(&ThreeConsumerOnlinePanel::MatchAnswered),
		                                                    Sendings);
	}
}

void ThreeConsumerOnlinePanel::MatchAnswered(const Json &answer) {
	if (IsLost(answer) || matchState != MatchState::Matching) return;
	std::string code = CodeOf(answer);
	// Asks for the running match again and leaves the search on; Enter stops it if the player
	// rejoins.
	if (code == "14002") return InitContinueGamePanel();
	if (code == Maintained) return ShowMaintenance(Maintenance);
	// With these codes the search simply goes on; the match itself comes later through "onStart".
	if (code == "10000" || code == "20000" || code == "14001" || code.empty()) return;
	StopMatching();
	Toast(Word(Words::ErrorCode) + code);
}

// Ends a search on this side only; telling the server is left to the callers that need it.
void ThreeConsumerOnlinePanel::StopMatching() {
	Stop("search");
	matchState = MatchState::Await;
	matchData = {};
	At("Match/Matching")->Show(false);
	SetText("Match/MatchButton/Text", Word(Words::Start));
}

Task ThreeConsumerOnlinePanel::AwaitStartGame() {
	constexpr double MaxMatchTime = 60, DotTime = 0.3;
	constexpr size_t MostDots = 5;
	At("Match/Matching")->Show(true);
	double begin = Clock::Game();
	// The text grows from no dots to five and starts over, which takes six steps of 0.3 seconds.
	// The wait inside ends early when a match arrives.
	for (std::string dots; matchData.IsNull() && Clock::Game() - begin < MaxMatchTime;) {
		SetText("Match/Matching/Text", Word(LooksForOpponent) + dots);
		double next = Clock::Game() + DotTime;
		co_await Until([this, next] { return !matchData.IsNull() || Clock::Game() >= next; });
		dots = dots.size() == MostDots ? "" : dots + ".";
	}
	if (!matchData.IsNull()) {
		Enter(std::exchange(matchData, {}));
		co_return;
	}
	// The number of the search is kept because the answer may come late: if search 3 timed out and
	// the player has since begun search 4, the answer for 3 must not stop it.
	auto cancelled = [self = Ref(this), which = search](const Json &) {
		if (self && self->search == which && self->matchState == MatchState::Matching && self->matchData.IsNull())
			self->StopMatching();
	};
	NetServices::NetworkRequestManager::Instance->CancelMatch(Tiles, cancelled, Sendings);
	// A match may have been made while the cancellation was under way. The state is still
	// Matching, so the push is accepted and the match is entered; otherwise the answer to the
	// cancellation stops this task.
	co_await Until([this] { return !matchData.IsNull(); });
	Enter(std::exchange(matchData, {}));
}

/// One that cannot be read is no match.
void ThreeConsumerOnlinePanel::Enter(const Json &data) {
	auto match = ThreeConsumerOnline::GetMatchDataByJson(FileSaveData::UserID(), data);
	// Has to come before InGame is set, since it resets the state to Await. It also runs for an
	// unreadable match, which leaves the player free to search again.
	StopMatching();
	At("ContinieGame")->Show(false);
	if (!match) return;
	matchState = MatchState::InGame;
	currentMatch = {};
	threeConsumerOnline = match;
	At("Match")->Show(false);
	At("Content")->Show(true);
	table->Show(match);
}

// Playing

void ThreeConsumerOnlinePanel::SendEvent(EventCode code, const char *member, int value, Callback answered) {
	Json content = Json::Object().Set("matchID", threeConsumerOnline->matchID).Set(member, value);
	NetServices::NetworkRequestManager::Instance->SendEvent(code, "", content.Write(), std::move(answered), Sendings);
}

void ThreeConsumerOnlinePanel::OnClickCardItem(const Card &card) {
	if (!card->IsCanLook || !threeConsumerOnline->IsCanPickUp(card)) return;
	// Success changes nothing here: the card moves when the push reaches Operation. Two of the
	// refusals correct the card's own flags, so that a further tap on a card marked as not to be
	// looked at sends nothing.
	SendEvent(ThreeConsumer_PickUp, "ID", card->ID, [card](const Json &answer) {
		constexpr int FirstCode = 16001, Reasons = 4;
		if (CodeOf(answer) == "16002") card->IsUse = true;
		if (CodeOf(answer) == "16003") card->IsCanLook = false;
		TellRefusal(answer, FirstCode, Reasons, CannotPick);
	});
}

void ThreeConsumerOnlinePanel::OnClickFunction(int FunctionID) {
	auto match = threeConsumerOnline;
	if (match->self->GetFunctionTimes(FunctionID) < 1) return Toast(UsedUp);
	if (!match->IsCanUsePropBtn(FunctionID)) return Toast(ThreeConsumerBase::WhyNot(FunctionID));
	// The match is captured along with the panel, so a late answer lowers the count of the match
	// in which the tool was used. The buttons are updated only if that match is still shown.
	SendEvent(ThreeConsumer_Prop, "propID", FunctionID, [self = Ref(this), match, FunctionID](const Json &answer) {
		constexpr int FirstCode = 16020, Reasons = 5;
		TellRefusal(answer, FirstCode, Reasons, CannotUse);
		if (CodeOf(answer) != "10000") return;
		match->self->propDic[FunctionID]--;
		if (self && self->threeConsumerOnline == match) self->table->SetFunctionBtnNum();
	});
}

// Pushes

void ThreeConsumerOnlinePanel::InitEvent() {
	// This runs again when code 14002 repeats the question for a running match; the flag keeps the
	// listeners from being added twice.
	if (std::exchange(isInit, true)) return;
	// What comes when no match is played, or cannot be read, changes nothing.
	auto inGame = [this](void (ThreeConsumerOnlinePanel::*handler)(const Json &push)) {
		return [self = Ref(this), handler](const Json &push) {
			if (!self || self->matchState != MatchState::InGame) return;
			Guarded("a push of a match", [&] { ((*self).*handler)(push); });
		};
	};
	// Separate from inGame because OnPresence takes a second argument, which that handler type has
	// no room for.
	auto presence = [this](bool isThere) {
		return [self = Ref(this), isThere](const Json &push) {
			if (self && self->matchState == MatchState::InGame) self->OnPresence(push, isThere);
		};
	};
	auto &server = *GameServerService::Instance;
	server.AddListener("onEvent", {{ThreeConsumer_PickUp, inGame(&ThreeConsumerOnlinePanel::Operation)},
	                               {ThreeConsumer_Prop, inGame(&ThreeConsumerOnlinePanel::Operation)},
	                               {ThreeConsumer_Shuffle, inGame(&ThreeConsumerOnlinePanel::OnShuffle)},
	                               {ThreeConsumer_Leave, presence(false)},
	                               {ThreeConsumer_Add, presence(true)},
	                               {ThreeConsumer_Maintain, [self = Ref(this)](const Json &) {
		                                // Not tied to InGame, so maintenance is also shown during
		                                // a search or before one.
		                                if (self) self->ShowMaintenance(Maintenance);
	                                }}});
	server.AddListener("onStart", ThreeConsumer_MatchSuccess, [self = Ref(this)](const Json &match) {
		// The push only stores the match; AwaitStartGame sees it and enters. Outside a search, or
		// for another type of match, it is ignored.
		if (self && self->matchState == MatchState::Matching && match["type"].AsText() == AsText(int(Tiles)))
			self->matchData = match;
	});
}

void ThreeConsumerOnlinePanel::Operation(const Json &push) {
	using Apply = void (ThreeConsumerOnline::*)(ThreeConsumerUser &, const ThreeConsumerOnline::IDs &);
	// The order matters. If a push puts card 9 and expunges 4, 7 and 9, the card must be in the
	// slot before the three are taken out; the other way round, 9 would remain there.
	static constexpr std::pair<const char *, Apply> Steps[] = {{"put", &ThreeConsumerOnline::PutInSlot},
	                                                           {"expunged", &ThreeConsumerOnline::Expunged},
	                                                           {"move", &ThreeConsumerOnline::MoveSlotCard},
	                                                           {"withdraw", &ThreeConsumerOnline::Withdraw}};
	auto &match = *threeConsumerOnline;
	auto user = match.GetUser(push["from"].Int());
	if (!user || !push.Has("data")) return;
	Json data = MatchValues::Object(push["data"]);
	for (auto [member, apply] : Steps)
		if (data.Has(member)) (match.*apply)(*user, MatchValues::IDs(data[member]));
	// A push without a score keeps the old one.
	user->score = data["score"].Int(user->score);
	// Follows all the steps, as they change which cards are used or moved out.
	match.CheckCardIsLook();
	table->InitSlot(*user);
}

void ThreeConsumerOnlinePanel::OnShuffle(const Json &push) {
	auto user = threeConsumerOnline->GetUser(push["from"].Int());
	if (!user || !push.Has("data")) return;
	// A push without an ID gives -1, which stands for no causing card.
	threeConsumerOnline->Shuffle(*user, push["data"], push["ID"].Int(-1));
	threeConsumerOnline->CheckCardIsLook();
	table->UpdateCardPile();
}

void ThreeConsumerOnlinePanel::OnPresence(const Json &push, bool isThere) {
	auto user = threeConsumerOnline->GetUser(push["from"].Int());
	if (!user) return;
	// Only the mark and a message change; the player's cards stay and the match goes on.
	user->online = isThere;
	Toast(Format(Word(isThere ? IsBack : HasLeft), user->nickName));
}

// The end

void ThreeConsumerOnlinePanel::OnClose() {
	// Outside a match threeConsumerOnline may be null, so its id is read only in this state.
	if (matchState == MatchState::InGame)
		NetServices::NetworkRequestManager::Instance->QuitMatch(
		    Tiles, threeConsumerOnline->matchID, [](const Json &) {}, Sendings);
	LoadPanel::ClosePanel(node);
}

void ThreeConsumerOnlinePanel::Removed() {
	if (!isInit) return;
	auto &server = *GameServerService::Instance;
	// The events have to match those that InitEvent adds; one left out here would keep its
	// listener after the panel is gone.
	server.RemoveListener("onEvent", {ThreeConsumer_PickUp, ThreeConsumer_Prop, ThreeConsumer_Shuffle,
	                                  ThreeConsumer_Leave, ThreeConsumer_Add, ThreeConsumer_Maintain});
	server.RemoveListener("onStart", ThreeConsumer_MatchSuccess);
}

} // namespace ThreeConsumerGames
