/*
 * Shows the islands of one channel with their marks, and opens the other screens of the mode.
 * FirstFrame asks the service for everything; TakeInfo sorts out refusals, draws, and loads the
 * ranking if that is stale, before OfferScreens queues what opens unasked. From then on Frame
 * redraws at intervals, asks after the player's own crews and, more rarely, for the whole channel.
 * An island's id is its channel times 1000 plus the number that its button has as a name. Answers
 * may come after the panel has closed, so callbacks hold it through Ref and check.
 */
#include "game/modes/islands/map/IslandsPlunderMapPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/LoginPlatformType.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/map/IncomeAndRecord.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/modes/islands/map/IslandsPlunderChannelPanel.h"
#include "game/modes/islands/map/IslandsPlunderExchangePanel.h"
#include "game/modes/islands/map/IslandsPlunderGuidePanel.h"
#include "game/modes/islands/map/IslandsPlunderRankListPanel.h"
#include "game/modes/islands/map/IslandsPlunderRecordPanel.h"
#include "game/modes/islands/map/IslandsPlunderSerchPanel.h"
#include "game/modes/islands/map/IslandsShare.h"
#include "game/modes/islands/tiles/ElimimateLineUpPanel.h"
#include "game/modes/islands/tiles/EliminateCallPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderMapPanel)
SCREEN(IslandsPlunderMapPanel, .taps = Screen::Guided, .world = Screen::SlowAsMenu, .isMap = true, .hidesHealth = true,
       .stays = true)

static constexpr double ListGoodFor = 600; ///< seconds

// Ordinary channels count from 0 but are shown from 1: channel 0 gets a 1 after the word, channel
// 4 a 5.
std::string IslandsPlunderMapPanel::ChannelName(int channel) {
	constexpr int Waters = 3215, SpecialWaters = 3216;
	return channel == IslandsPlunder::SpecialChannelID ? Word(SpecialWaters) : Word(Waters) + AsText(channel + 1);
}

void IslandsPlunderMapPanel::Created() {
	for (const NodeRef &island : At("Image/IslandList")->Children()) {
		int number = ToInt(island->name);
		// A child whose name gives no number is not an island, and is passed over here as in
		// UpdateIsland.
		if (!number) continue;
		island->Find<Text>("Name")->text = "";
		island->At("Image")->Show(false);
		// The channel is read at the tap, not now, so the buttons stay right after a switch.
		// Button 7 asks for island 2007 while channel 2 is shown, and for 3007 in channel 3.
		island->Find<Button>("")->click.Set(
		    [this, number] { OnClickIsland(number + IslandsPlunder::Instance->channelID * 1000); });
	}
	BindMenu();
	SetText("ChannelName", "");
	At("Menu/Honor")->Show(MainApp::Me && MainApp::Me->GetPlatformType() != int(LoginPlatformType::HUAWEI));
	ShowPetBtn(IslandsPlunder::Instance->channelID);
	// The marks are redrawn at each change, but the screens are offered only when there is news,
	// or each small change would queue them again.
	IslandsPlunder::changed->Add(*this, [this] {
		UpdateIsland();
		if (!IslandsPlunder::Instance->news.empty()) OfferScreens();
	});
	RankLists::loaded->Add(*this, [this](int list) {
		if (list != RankLists::Islands) return;
		// The wish is cleared as it is read, so that a later loading of the ranking does not share
		// again.
		if (std::exchange(sharesNext, false)) IslandsShare::Show();
		OfferScreens();
	});
}

void IslandsPlunderMapPanel::BindMenu() {
	constexpr int Companions = 96; // a text
	const struct {
		const char *button;
		int word;
		// A plain function pointer, so the entries can capture nothing; the one for Honor reaches
		// the panel through Me.
		void (*open)();
	} menu[] = {
	    {"Rank", 401, [] { Open<IslandsPlunderRankListPanel>(); }},
	    {"Exchange", 1132, [] { Open<IslandsPlunderExchangePanel>(); }},
	    {"Serch", 2900, [] { Open<IslandsPlunderSerchPanel>(); }},
	    {"Channel", 2942, [] { Open<IslandsPlunderChannelPanel>(); }},
	    {"Help", 2922, [] { Open<IslandsPlunderRecordPanel>(); }},
	    {"Honor", 2937, [] { Me->OnClickHonor(); }},
	    {"PetList/List", 1390, [] { Open<ElimimateLineUpPanel>(); }},
	    {"PetList/Call", 386, [] { Open<EliminateCallPanel>(); }},
	};
	for (const auto &[button, word, open] : menu) {
		std::string path = Format("Menu/{0}", button);
		SetText(path + "/Text", Word(word));
		OnClick(path, open);
	}
	SetText("Menu/Pet/Text", Word(Companions));
	OnClick("Menu/Pet", [this] { At("Menu/PetList")->Show(!At("Menu/PetList")->Shown()); });
	OnClick("Collect", [this] { At("Menu")->Show(!At("Menu")->Shown()); });
	OnClick("FunctionBtn/Export", [this] { OnClose(); });
}

/// His place of now belongs on the picture.
void IslandsPlunderMapPanel::OnClickHonor() {
	// A ranking no older than ListGoodFor is shared at once. Otherwise the wish is kept in
	// sharesNext until RankLists::loaded reports the islands' list.
	if (Ranking::IsFresh(Ranking::Of(RankLists::Islands), ListGoodFor)) return IslandsShare::Show();
	sharesNext = true;
	LoadRanking();
}

// No callback is given here: the end comes through RankLists::loaded, to which Created listens.
void IslandsPlunderMapPanel::LoadRanking() {
	Open<LoadingPanel>();
	ServicesDataMethod::GetRankList(RankLists::Islands);
}

void IslandsPlunderMapPanel::FirstFrame() {
	GetAllInfo(0);
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "进入界面", "*");
}

/// Protection ends by itself.
void IslandsPlunderMapPanel::Frame() {
	// The countdown begins at 0, so the first frame already does the work, and later ones do it
	// each time 1 has run down.
	if ((untilUpdate -= Clock::Step()) > 0) return;
	untilUpdate = 1;
	UpdateIsland();
	FetchCrews();
	LookAgain();
}

/// Whoever watches sees his crews come home, with what they bring, also those that somebody has driven off.
void IslandsPlunderMapPanel::FetchCrews() {
	// The seconds that must have passed since the last request: Pause for a crew whose stay has
	// ended, Watch for one still out.
	constexpr double Pause = 20, Watch = 60;
	const auto &islands = IslandsPlunder::Instance->islandList;
	const auto &held = IslandsPlunder::Instance->userIslandInfo.occupyed;
	double passed = Clock::Real() - lastFetched;
	// Counts only islands that are his in the list, unprotected and not awaited. One whose stay is
	// over, or that is missing from the held ones because somebody took it, is due after 20
	// seconds, any other after 60. After 25 seconds a finished crew is fetched and one still out
	// is not.
	auto isDue = [&](const auto &island) {
		if (!island->IsOwn() || island->IsProtected() || island->isAwaited) return false;
		bool isOver = island->IsStayOver() || !std::ranges::count(held, island->id);
		return passed >= (isOver ? Pause : Watch);
	};
	auto due = std::ranges::find_if(islands, isDue);
	// One island at a time, and none while the info panel is open, which asks for its own island
	// again.
	if (due == islands.end() || IslandsInfoPanel::Me) return;
	// Set before the answer is there, or the next round would send the same request again.
	lastFetched = Clock::Real();
	auto answered = [self = Ref(this), island = *due](const Json &) {
		// With a request sent at 100 the mark falls to 80: a finished crew is then due from 100
		// on, but one still out only from 140.
		if (self && !island->IsOwn()) self->lastFetched -= Pause; // the next crew at once
	};
	IslandsPlunder::Instance->GetIslandInfo((*due)->id, 0, 1, 2, answered, false);
}

/// The others move on, too, above all while the device sleeps.
void IslandsPlunderMapPanel::LookAgain() {
	constexpr double GoodFor = 600;
	// Waits until no other screen is open, since the answer can open some itself.
	if (Clock::Real() - lastAsked < GoodFor || !PopupWindowManager::ScreenIsFree(node->name)) return;
	lastAsked = Clock::Real();
	auto answered = [self = Ref(this)](const Json &answer) {
		// A failed answer is dropped here, unlike in GetAllInfo: TakeInfo would report it or close
		// the map, though the player has asked for nothing. As lastAsked is already set, the next
		// attempt comes after another 600 seconds.
		if (self && NetServices::CodeOf(answer) == NetServices::Codes::Done) self->TakeInfo(answer);
	};
	IslandsPlunder::Instance->GetAllInfo(0, IslandsPlunder::Instance->channelID, answered);
}

// What the service tells

void IslandsPlunderMapPanel::GetAllInfo(int changeChannel) {
	lastAsked = Clock::Real();
	auto answered = [self = Ref(this)](const Json &answer) {
		if (self) self->TakeInfo(answer);
	};
	IslandsPlunder::Instance->GetAllInfo(changeChannel, IslandsPlunder::Instance->channelID, answered);
}

// The order matters: a closed mode and a refusal end it before anything is drawn, and a closed
// channel is left before its name and islands are shown.
void IslandsPlunderMapPanel::TakeInfo(const Json &answer) {
	constexpr int Closed = 100000, Maintenance = 2936;
	if (answer["code"].Int() == Closed) {
		if (auto dialog = Open<SmallHintPanel>())
			dialog->Init_2(Word(Words::Note), Word(Maintenance), Word(Words::OK), "", {});
		return OnClose();
	}
	if (NetServices::CodeOf(answer) != NetServices::Codes::Done)
		return Refusals::TellCode(answer, [self = Ref(this)] {
			if (self) self->OnClose();
		});
	int channel = IslandsPlunder::Instance->channelID;
	// If his channel is no longer open he is moved to channel 0, and this answer ends here,
	// because the switch asks anew and comes back to this method. The move needs 0 to be open;
	// without that test a closed 0 would be chosen in vain.
	if (const auto &open = IslandsPlunder::Instance->channelList;
	    std::ranges::count(open, 0) && !std::ranges::count(open, channel))
		return OnClickChanenl(0);
	SetText("ChannelName", ChannelName(channel));
	UpdateIsland();
	ShowPetBtn(channel);
	// OfferScreens looks at the ranking's rewards, so it has to wait until the ranking is fresh.
	if (Ranking::IsFresh(Ranking::Of(RankLists::Islands), ListGoodFor)) return OfferScreens();
	LoadRanking(); // its end offers them
}

void IslandsPlunderMapPanel::OnClickChanenl(int channel) {
	const auto &open = IslandsPlunder::Instance->channelList;
	// The channel he is on, or one that is not open, causes no request; only the companions'
	// button is set again and their list folded.
	if (channel == IslandsPlunder::Instance->channelID || !std::ranges::count(open, channel))
		return ShowPetBtn(IslandsPlunder::Instance->channelID);
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "切换频道", AsText(channel));
	// Has to be set before GetAllInfo, which sends it to the service; the 1 there marks the
	// change, where FirstFrame passes 0.
	IslandsPlunder::Instance->channelID = channel;
	ShowPetBtn(channel);
	GetAllInfo(1);
}

void IslandsPlunderMapPanel::OnClickIsland(int islandID) {
	// An Island made from the id alone is enough to look up its row. Numbers without a row are not
	// asked for.
	if (!Island{.id = islandID}.Row()) return;
	enum Ask : int { FromMap = 1, WithIncome = 1, WithoutCrew = 2 };
	auto answered = [self = Ref(this), islandID](const Json &answer) {
		// Looked up only now, so that the panel gets the island as the list has it after the
		// answer.
		auto island = IslandsPlunder::Instance->Find(islandID);
		if (NetServices::CodeOf(answer) != NetServices::Codes::Done) return Refusals::TellCode(answer);
		if (!self || !island) return;
		if (auto panel = Open<IslandsInfoPanel>()) panel->Init(island);
	};
	IslandsPlunder::Instance->GetIslandInfo(islandID, FromMap, WithIncome, WithoutCrew, answered, true);
}

void IslandsPlunderMapPanel::UpdateIsland() {
	for (const NodeRef &button : At("Image/IslandList")->Children()) {
		int number = ToInt(button->name);
		if (!number) continue;
		auto island = IslandsPlunder::Instance->Find(number + IslandsPlunder::Instance->channelID * 1000);
		// An island that the list lacks, or that has no row, gets no mark. Its picture is then
		// hidden, so no mark of the previous channel stays behind.
		const Sprite *mark = island && island->Row() ? island->GetStateSprite() : nullptr;
		button->At("Image")->Show(mark);
		if (mark) button->Find<Image>("Image")->sprite = mark;
	}
}

void IslandsPlunderMapPanel::ShowPetBtn(int channel) {
	At("Menu/Pet")->Show(channel == IslandsPlunder::SpecialChannelID);
	At("Menu/PetList")->Show(false);
}

// What opens unasked

namespace {

// Adds a screen whose condition is asked when its turn comes, not when it is queued, because the
// screens before it can change the state. When it is not due nothing opens, the panel is not
// active, and finished lets the queue go on.
template<class Panel> void OpenWhenDue(PopupWindowManager::Windows &windows, std::function<bool()> isDue) {
	windows.push_back({
	    .popup =
	        [isDue = std::move(isDue)] {
		        if (IslandsPlunderMapPanel::Me && isDue()) Open<Panel>();
	        },
	    .finished = [] { return !LoadPanel::PanelIsActive(Screen::NameOf(typeid(Panel))); },
	});
}

} // namespace

void IslandsPlunderMapPanel::OfferScreens() {
	PopupWindowManager::Windows windows{{
	    .popup =
	        [] {
		        // Read and set in one step: luck is offered once for each opening of the map,
		        // though this method runs after many answers.
		        if (Me && !std::exchange(Me->hasOfferedLuck, true))
			        DailyBuff::DailyBuffModule::PushDailyBuff(DailyBuff::PushUIEnum::群岛争夺);
	        },
	    .finished = [] { return !LoadPanel::PanelIsActive("DailyBuffSelectPanel"); },
	}};
	OpenWhenDue<IncomeAndRecord>(windows, [] { return !IslandsPlunder::Instance->news.empty(); });
	OpenWhenDue<IslandsPlunderRankListPanel>(windows,
	                                         [] { return Ranking::Of(RankLists::Islands).Rewards.Size() > 0; });
	OpenWhenDue<IslandsPlunderGuidePanel>(windows, [] { return !IslandsPlunder::Instance->islandsPlunderGuide; });
	OpenWhenDue<IslandsPlunderChannelPanel>(
	    windows, [] { return IslandsPlunder::Instance->ChannelShowDay != TimeFormat::GetNowDay(); });
	windows.push_back({
	    .popup =
	        [] { // the game may have ended in the middle of the tutorial, and he is still there
		        if (Me && IslandsPlunder::Instance->channelID == IslandsPlunder::SpecialChannelID)
			        IslandsPlunderChannelPanel::ShowAround();
	        },
	    .finished = [] { return true; },
	});
	PopupWindowManager::Instance->PopupWindow(std::move(windows));
}

Vec3 IslandsPlunderMapPanel::GetGuidePosition(int GuideID) const {
	constexpr int AtCompanions = 4002;
	// The player may have folded the menu, and the guide must point at a button that is visible.
	At("Menu")->Show(true);
	// Step 4002 points at the button that unfolds the list, so the list is left alone there. Steps
	// 4003 and 4009 point at entries inside it and need it open.
	if (GuideID > AtCompanions) At("Menu/PetList")->Show(true); // the back key or a late answer folds it
	switch (GuideID) {
	case AtCompanions:
	case 4012: return PositionOf(At("Menu/Pet"));
	case 4003: return PositionOf(At("Menu/PetList/List"));
	case 4009: return PositionOf(At("Menu/PetList/Call"));
	default: return PositionOf({});
	}
}

} // namespace IslandsPlunder
