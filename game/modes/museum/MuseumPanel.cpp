/*
 * Runs the museum's main screen, for the player's own museum and for those of others. Whose museum
 * is shown depends on Museum::Instance->museumViewData alone, which View() reads afresh at each
 * call, so Visit and LeaveVisit change that pointer first and then call Init to redraw. Taps open
 * further screens, while Frame refreshes buttons, score and machines a few times a second. The
 * editor's mode and its pending changes decide what is offered and whether leaving needs a
 * question. Hidden puts the player's own museum back, so that the next opening starts there.
 */
#include "game/modes/museum/MuseumPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/flags/MuseumFlagPanel.h"
#include "game/modes/museum/guide/MuseumGuidePanel.h"
#include "game/modes/museum/guide/MuseumSettingPanel.h"
#include "game/modes/museum/raids/attack/MuseumLaunchAttackPanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/modes/museum/raids/attack/RaidEntry.h"
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"
#include "game/modes/museum/raids/ranks/MuseumRankListPanel.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/modes/museum/raids/records/MuseumRecordPanel.h"
#include "game/modes/museum/raids/teams/MuseumTeamPanel.h"
#include "game/modes/museum/raids/teams/MuseumTeamRewardPanel.h"
#include "game/modes/museum/raids/traces/MuseumIntrusionMarkPanel.h"
#include "game/modes/museum/raids/visits/MuseumSearchPanel.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/modes/museum/rewards/MuseumRewardPanel.h"
#include "game/modes/museum/rewards/MuseumRewards.h"
#include "game/modes/museum/rewards/MuseumSignInPanel.h"
#include "game/modes/museum/scene/MuseumEditor.h"
#include "game/modes/museum/scene/MuseumMapMove.h"
#include "game/modes/museum/scene/MuseumPlacePanel.h"
#include "game/modes/museum/scene/PlacedView.h"
#include "game/modes/museum/showroom/MuseumShowroomPanel.h"
#include "game/modes/museum/workshop/MuseumSynthesisPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/save/FileSaveData.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/WayOut.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumPanel)
enum : int { OwnMuseum = 3395, ExhibitsAreAway = 3513, DropsChanges = 8801 };
SCREEN(MuseumPanel, .taps = Screen::Guided, .parts = {{"FunctionBtn/Export", Screen::Free}},
       .world = Screen::SlowAsMenu, .isMap = true, .hidesHealth = true, .stays = true)

static const MuseumViewData &View() { return *Museum::Instance->museumViewData; }

/// Screens from which somebody's museum can be visited. They make room for it, and come back afterwards.
static constexpr const char *LeadingHere[] = {"MuseumRankListPanel", "MuseumRecommendPanel", "MuseumSearchPanel",
                                              "MuseumRecordPanel"};

// Does nothing when there is no list, so callers need not ask first.
static void FoldList() {
	if (MuseumPlacePanel::Me) MuseumPlacePanel::Me->OnCloseBtn();
}

/// Opens a screen that covers the map, and folds the list below it away.
template<class Screen> static void Show() {
	FoldList();
	Open<Screen>();
}

void MuseumPanel::Visit(const std::shared_ptr<MuseumViewData> &view) {
	// Both are read before the view is replaced, because afterwards View() speaks of the museum
	// that is about to be shown.
	bool wasOpen = bool(Me), fromHome = wasOpen && View().IsOwn();
	Museum::Instance->museumViewData = view;
	Ref<MuseumPanel> panel = Open<MuseumPanel>();
	if (!panel) return;
	for (const char *name : LeadingHere)
		if (NodeRef leading = LoadPanel::GetPanelTrans(name)) {
			// These screens are hidden and not closed; LeaveVisit or Hidden shows them again from
			// hiddenPanels.
			leading->Show(false);
			panel->hiddenPanels.push_back(leading);
		}
	if (!wasOpen) return; // it shows the museum in its first frame
	// Only ever switched on here. Going from home to one museum and from there to a second leaves
	// fromHome false the second time, yet the way back must still lead home.
	panel->returnsHome |= fromHome;
	panel->map->GoToMiddle();
	panel->Init();
	panel->StartPopupWindow();
}

void MuseumPanel::WithOwnMuseum(std::function<void()> then) {
	auto &museum = *Museum::Instance;
	// An own museum that was opened and is still bound needs no preparation, so `then` runs before
	// this returns; otherwise Prepare receives it.
	museum.wasOpened && !museum.unbind ? then() : Museum::Prepare(std::move(then));
}

void MuseumPanel::Created() {
	editor = Find<MuseumEditor>("Image");
	node->Add<OpenPart>()->close = [this] { return StepBack(); };
	map = Find<MuseumMapMove>("Image");
	map->tapped.Add(*this, FoldList);
	// Every edit refreshes the figures at once, as Frame leaves the score alone while changes are
	// pending.
	editor->changed.Add(*this, [this] {
		UpdateFunctionButton();
		UpdateScore();
	});
	Find<MuseumScene>("Image")->tapped.Add(*this, [this](PlacedView &view) {
		bool isShowroom =
		    view.info->type == PlaceType::Decoration && MuseumCollection::IsShowroomDecoration(view.info->ID);
		// In the other modes a tap on a showroom belongs to the editing, and does not lead inside.
		if (isShowroom && editor->Now() == MuseumEditor::View) Run(EnterShowroom());
	});

	constexpr float ReportedNotch = 50;
	// The inset is taken off both sides. With no notch and IsHasNotic set it is 50, so each group
	// becomes 100 narrower.
	float inset = ScreenFit::Notch() + (FileSaveData::Me->GSystem.IsHasNotic ? ReportedNotch : 0);
	for (const char *group : {"FunctionBtn", "PlacePanel"}) At(group)->size.x -= 2 * inset;

	OnClick("FunctionBtn/Export", &MuseumPanel::OnClose);
	OnClick("FunctionBtn/Scale", [this] { OnClickChangeScaleButton(); });
	OnClick("FunctionBtn/LeftUp/Help", Show<MuseumGuidePanel>);
	OnClick("FunctionBtn/LeftUp/Build", Show<MuseumSynthesisPanel>);
	OnClick("FunctionBtn/LeftUp/Exchange", [this] { OnClickExchangeShop(); });
	OnClick("FunctionBtn/LeftUp/Setting", Show<MuseumSettingPanel>);
	OnClick("FunctionBtn/RightUp/Reward", Show<MuseumRewardPanel>);
	OnClick("FunctionBtn/RightUp/Rank", Show<MuseumRankListPanel>);
	OnClick("FunctionBtn/RightUp/Flag", [this] { OnClickFlag(); });
	OnClick("FunctionBtn/RightUp/Like", [this] { OnClickLike(); });
	OnClick("FunctionBtn/RightUp/MuseumSignIn", Show<MuseumSignInPanel>);
	OnClick("FunctionBtn/Top/Score", [this] { OnClickScore(); });
	OnClick("FunctionBtn/Top/ResourceMachine",
	        [this] { OnClickResourceMachine(MuseumResourceMachinePanel::Overview); });
	OnClick("FunctionBtn/Left/ResourceMachine", [this] { OnClickResourceMachine(MuseumResourceMachinePanel::Full); });
	OnClick("FunctionBtn/Right/Search", Show<MuseumSearchPanel>);
	OnClick("FunctionBtn/Right/FightRecord", [this] { OnClickFightRecord(); });
	OnClick("FunctionBtn/Right/Team", [] { Museum::GetMuseumunTeamRequestList(Show<MuseumTeamPanel>); });
	// Each handler keeps its own copy of the type, since the loop's variables are gone by the time
	// of a tap.
	for (auto [button, type] : {std::pair("FunctionBtn/Left/FightFormation", MuseumFormations::Attacks),
	                            std::pair("FunctionBtn/Left/DefenseFormation", MuseumFormations::Guards)})
		OnClick(button, [type = type] { OnClickFormation(type); });
	OnClick("FunctionBtn/Right/Fight", RaidEntry::OnClickFight);
	OnClick("FunctionBtn/Top/Nickname/Image", [this] { OnClickIntrusionMark(); });
	Find<Slider>("FunctionBtn/Slider")->changed.Add([this](float scale) { map->Zoom(scale); });

	// Only the answer for the awaited list moves the chain on; lists that other screens load are
	// ignored here.
	RankLists::loaded->Add(*this, [this](int list) {
		if (list == awaitedRanks) LoadRanks();
	});
	MuseumFlags::flagsChanged->Add(*this, [] { MuseumScene::Me->RedrawGrown(); });
	MuseumShowrooms::showcaseBuilt->Add(*this, [this] { ShowcaseBuilt(); });
	UpdateChains::dateChanged->Add(*this, Museum::BeginDay);
	Museum::dayBegan->Add(*this, [this] {
		ShowLike();
		if (View().IsOwn()) LoadRanks(); // a week or a month may be over
	});
}

void MuseumPanel::FirstFrame() {
	Init();
	StartPopupWindow();
	if (View().IsOwn()) LoadRanks();
}

/// One list after the other, each tried once; then what has waited in them is claimed.
void MuseumPanel::LoadRanks() {
	// LoadAfter gets the list that was awaited and names the next one. Once it gives 0 the chain
	// is over and the claim follows; as awaitedRanks is then 0, a later call starts from the
	// beginning.
	awaitedRanks = MuseumRanks::LoadAfter(awaitedRanks);
	if (!awaitedRanks) MuseumRanks::Claim();
}

// Brings the whole screen into line with the museum in View(). It runs in the first frame and
// whenever another museum takes the place of the one shown, so it must set both the own and the
// visited state of each part it touches.
void MuseumPanel::Init() {
	bool isOwn = View().IsOwn();
	// Editing belongs to the player's own museum, so a mode left on from there ends before
	// somebody else's is drawn.
	if (!isOwn && editor->Now() != MuseumEditor::View) editor->Cancel();
	At("FunctionBtn/Slider")->Show(false);
	// The zoom returns to 1 before InitUISize, which lifts it again where 1 would be too small to
	// fill the screen.
	Find<Slider>("FunctionBtn/Slider")->Set(1);
	InitUISize();
	At("PlacePanel")->Show(isOwn);
	SetText("FunctionBtn/Top/Nickname", isOwn ? Word(OwnMuseum) : View().nickName);
	if (!isOwn) ShowLike();
	if (editor->Now() == MuseumEditor::View) MuseumScene::Me->ShowAll();
	UpdateFunctionButton();
	UpdateScore();
	UpdateResourceMachine();
}

/// However the screen closes, the next one begins with the player's own museum.
void MuseumPanel::Hidden() {
	Dialog::Hidden();
	// Gives back the room at the upper edge that Frame claims for as long as the screen is open.
	GameHintPanel::KeepBelow(0);
	Museum::Instance->museumViewData = std::make_shared<MuseumViewData>();
	Museum::Instance->isRevenge = false;
	// The list is emptied before the loop, so no screen is brought back twice; one that was closed
	// in the meantime is skipped.
	for (const NodeRef &panel : std::exchange(hiddenPanels, {}))
		if (panel) panel->Show(true);
}

void MuseumPanel::LeaveVisit() {
	// A visit that did not start from home closes the screen, and Hidden does the rest. Otherwise
	// the screen stays open and is filled anew with the player's own museum.
	if (!returnsHome) return LoadPanel::ClosePanel(node);
	Museum::Instance->museumViewData = std::make_shared<MuseumViewData>();
	returnsHome = false;
	// With 0 here, the minute that UpdateResourceMachine waits between two questions counts as
	// over, so the Init below can ask for news at once. It therefore has to come before Init.
	Museum::Instance->updateMuseumInfoTime = 0; // his machines have worked meanwhile
	map->GoToMiddle();
	Init();
	StartPopupWindow();
	for (const NodeRef &panel : std::exchange(hiddenPanels, {}))
		if (panel) panel->Show(true);
	LoadRanks();
}

void MuseumPanel::Frame() {
	// A changed canvas size needs a new lower limit for the zoom, so this is checked in every
	// frame and not only at the interval.
	if (canvas != Canvas::Size()) InitUISize();
	constexpr float Bars = 140, Protection = 212; // in the middle of the upper edge
	GameHintPanel::KeepBelow(At("FunctionBtn/ProtectedState")->Shown() ? Protection : Bars);
	constexpr float Interval = 0.2f;
	// What follows runs about five times a second. With frames of 0.03 seconds the sum reaches
	// 0.21 in the seventh, which does the work and starts again from 0.
	if ((updateTimer += Clock::Step()) < Interval) return;
	updateTimer = 0;
	MuseumShowrooms::IsBuildingFinish();
	UpdateFunctionButton();
	// While changes are pending, the editor's changed event keeps the score up to date instead.
	if (editor->Pending().IsEmpty()) UpdateScore();
	UpdateResourceMachine();
}

/// The map never becomes smaller than the screen.
void MuseumPanel::InitUISize() {
	canvas = Canvas::Size();
	Vec2 size = map->node->Size();
	Ref<Slider> slider = Find<Slider>("FunctionBtn/Slider");
	// The larger ratio wins, so that both sides are covered. A canvas of 1920 by 1080 over a map
	// of 2400 by 1200 gives 0.8 and 0.9; at 0.8 the map would be only 960 high, so the limit is
	// 0.9.
	slider->low = std::max(canvas.x / size.x, canvas.y / size.y);
	// A zoom above the limit is kept; only one that has become too small is raised.
	slider->Set(std::max(slider->Value(), slider->low));
	map->Zoom(slider->Value());
}

void MuseumPanel::StartPopupWindow() {
	// Who comes for revenge goes straight to the attack, and none of the windows below are queued.
	if (RaidEntry::ComesForRevenge()) return RaidEntry::OnClickFight();
	// The windows are collected in the order in which they shall appear, each with a test that
	// tells when it has gone. The conditions around each add are judged now, not when its turn
	// comes.
	PopupWindowManager::Windows windows;
	auto add = [&](std::function<void()> popup, std::function<bool()> finished) {
		constexpr float Pause = 0.1f;
		// The turn of a window may come after the museum was closed, so the screen is looked for
		// again just before it opens.
		auto open = [popup = std::move(popup)] {
			if (MuseumPanel::Me) popup();
		};
		windows.push_back({.popup = open, .finished = std::move(finished), .awaitSeconds = Pause});
	};
	bool isOwn = View().IsOwn(), needsGuide = isOwn && !Museum::Instance->finishGuide2;
	if (auto shares = MuseumTeamRewardPanel::GetNoReceivedTeamReward(); isOwn && !shares.empty())
		add(
		    [shares] {
			    if (auto panel = Open<MuseumTeamRewardPanel>()) panel->Init(shares);
		    },
		    [] { return !MuseumTeamRewardPanel::Me; });
	// Both updates have to precede the conditions below, which read the stolen exhibits and the
	// marks.
	View().Stolen().OnUpdate();
	View().Marks().Update();
	// The exchange stands last, so the hint counts as shown only when there really is something to
	// tell in the player's own museum.
	if (size_t away = View().Stolen().stolenList.size(); isOwn && away > 0 && !std::exchange(showStolenHint, true))
		add([away] { Tell(Format(Word(ExhibitsAreAway), away)); }, [] { return !SmallHintPanel::Me; });
	if (needsGuide) add([] { Open<MuseumGuidePanel>(); }, [] { return !MuseumGuidePanel::Me; });
	// A showroom on the map has the marks at its doors.
	if (!needsGuide && !(isOwn && showMuseumintrusionMarPanel) && !View().PlaceShowroomDecoration() &&
	    !View().Marks().intrusionMarkDic.empty())
		add(
		    [museum = Museum::Instance->museumViewData] { // while it waits, he may go to see another one
			    // Me needs no test of its own here, because the wrapper made by add has just done
			    // it.
			    if (museum == Museum::Instance->museumViewData) Me->OnClickIntrusionMark();
		    },
		    [] { return !MuseumIntrusionMarkPanel::Me; });
	if (isOwn)
		add([] { DailyBuff::DailyBuffModule::PushDailyBuff(DailyBuff::PushUIEnum::博物馆); },
		    [] { return !LoadPanel::PanelIsActive("DailyBuffSelectPanel"); });
	if (!windows.empty()) Singleton<PopupWindowManager>::Instance->PopupWindow(std::move(windows));
}

void MuseumPanel::OnClickIntrusionMark() {
	if (editor->Now() != MuseumEditor::View || View().dataVersion < 2) return;
	// Once the player has seen his own marks, by a tap or by the queue, StartPopupWindow does not
	// bring them up again.
	if (View().IsOwn()) showMuseumintrusionMarPanel = true;
	Show<MuseumIntrusionMarkPanel>();
}

void MuseumPanel::OnClickFormation(PetProjectionType type) {
	FoldList();
	if (auto panel = Open<MuseumFormationPanel>()) panel->Init(type);
}

/// The player's own museum offers nothing while it is being edited. Somebody else's can be raided by who plays a game.
void MuseumPanel::UpdateFunctionButton() {
	// Runs from Frame as well as after edits, so red points, the sign-in icon and the protection
	// time stay current without events of their own.
	const MuseumViewData &view = View();
	// A museum below data version 2 can be visited but not raided, the same limit that keeps its
	// marks closed in OnClickIntrusionMark.
	bool isOwn = view.IsOwn(), isAtHome = isOwn && editor->Now() == MuseumEditor::View,
	     isPlaying = !isOwn && MainApp::Me && MainApp::Me->isIntoGame, canRaid = isPlaying && view.dataVersion >= 2;
	NodeRef buttons = At("FunctionBtn");
	for (const char *button : {"LeftUp", "RightUp/Rank", "RightUp/Reward", "Left/ResourceMachine",
	                           "Left/DefenseFormation", "Right/Search", "Right/FightRecord", "Right/Team"})
		buttons->At(button)->Show(isAtHome);
	// A visitor sees the flag button only if there are flags; the owner sees it even without, and
	// then a tap does nothing.
	buttons->At("RightUp/Flag")->Show(isAtHome || (!isOwn && !view.Flags().empty()));
	buttons->At("RightUp/Like")->Show(!isOwn);
	buttons->At("RightUp/MuseumSignIn")->Show(isAtHome && Museum::ShowSignInIcon());
	buttons->At("RightUp/MuseumSignIn/RedPoint")->Show(Museum::IsShowRedPoint());
	buttons->At("RightUp/Reward/RedPoint")->Show(isAtHome && MuseumRewards::IsAnyReceivable());
	buttons->At("RightUp/Rank/RedPoint")->Show(isAtHome && MuseumRanks::IsAnyReceivable());
	buttons->At("Left/FightFormation")->Show(isAtHome || isPlaying);
	buttons->At("Right/Fight")->Show(canRaid);
	At("Image/IntrusionMarks")->Show(isAtHome || !isOwn);
	buttons->At("ProtectedState")->Show(canRaid && view.IsProtectedState());
	if (canRaid) SetText("FunctionBtn/ProtectedState/Text", view.BaseInfo().GetSurplusProtectedTimeString());
}

void MuseumPanel::UpdateScore() {
	const MuseumViewData &view = View();
	bool isPending = !editor->Pending().IsEmpty();
	// Pending changes come first, so the owner sees what the new layout would be worth before
	// confirming it. For a visited museum a negative score is shown as 0.
	int score = isPending      ? editor->Pending().Score()
	            : view.IsOwn() ? Museum::Instance->score
	                           : std::max(view.score, 0);
	SetText("FunctionBtn/Top/Score/1/Value", AsText(score));
	SetText("FunctionBtn/Top/Score/2/Value", AsText(view.BaseInfo().weekIntegrate));
	SetText("FunctionBtn/Top/Score/3/Value", AsText(view.BaseInfo().monthIntegrate));
}

/// A small bar for each machine tells what it makes, and how full it is.
void MuseumPanel::UpdateResourceMachine() {
	constexpr int Minute = 60;
	auto &machines = View().Machines();
	auto &museum = *Museum::Instance;
	// The absolute difference also covers a clock that was set back: asked at 1000 and now 900
	// gives 100, which is due, where a plain difference would wait until the clock had caught up.
	bool isRaiding = MuseumLaunchAttackPanel::Me || MuseumSquarePanel::Me,
	     isDue = std::abs(TimeFormat::GetNowSecondsTime() - museum.updateMuseumInfoTime) >= Minute;
	// A new day that is still awaited goes before the ordinary question, and is asked for even
	// during a raid. The ordinary question waits until the raid's screens are gone.
	if (isDue && museum.awaitsNewDay)
		Museum::BeginDay(); // nobody answered at midnight
	else if (isDue && !isRaiding) {
		Museum::TellScores();
		Museum::GetMuseumResourceInfo({}, false);
	}
	NodeRef bars = At("FunctionBtn/Top/ResourceMachine/Content");
	auto &list = machines.resourceMachineList;
	while (bars->Count() < int(list.size())) Util::CloneObj(At("FunctionBtn/Top/ResourceMachine/Item"), bars);
	// Bars are added when machines outnumber them and never removed. With three bars and two
	// machines the third is hidden, and the check below skips it before the list is read beyond
	// its end.
	for (int i = 0; i < bars->Count(); i++) {
		bars->Child(i)->Show(i < int(list.size()));
		// A machine without a maximum time is passed over, as the filling below divides by it.
		if (i >= int(list.size()) || !list[size_t(i)].maxOutputTime) continue;
		if (auto *row = list[size_t(i)].Row(); row && !row->output_id().empty())
			bars->Child(i)->Find<Image>("Icon")->sprite =
			    LoadSprite::GetMaterialSprite(row->output_type()[0], row->output_id()[0]);
		Ref<Image> bar = bars->Child(i)->Find<Image>("Slider");
		bar->sprite = LoadSprite::GetMuseumPic("Slider_Full_" + AsText(list[size_t(i)].ID));
		// An outputTime of 30 with a maxOutputTime of 120 fills a quarter of the bar.
		bar->fill.amount = float(list[size_t(i)].outputTime) / float(list[size_t(i)].maxOutputTime);
	}
}

void MuseumPanel::OnClickChangeScaleButton() {
	NodeRef slider = At("FunctionBtn/Slider");
	slider->Show(!slider->Shown());
}

void MuseumPanel::OnClickScore() {
	constexpr int Lines = 3;
	int next = 1;
	for (int line = 1; line <= Lines; line++)
		if (At("FunctionBtn/Top/Score/" + AsText(line))->Shown()) next = line % Lines + 1;
	// A second pass is needed, because showing lines during the search would change what it finds.
	for (int line = 1; line <= Lines; line++) At("FunctionBtn/Top/Score/" + AsText(line))->Show(line == next);
}

void MuseumPanel::OnClickExchangeShop() {
	constexpr int ShopID = 1016, Title = 3273;
	auto &museum = *Museum::Instance;
	// The shop receives the addresses of the museum's own purchase counts and update days, not
	// copies, so they must outlive the shop's screen.
	if (auto shop = Open<WalkerBusinessmanPanel>())
		shop->Init(Word(Title), {ShopID, &museum.shopBuyTimes, &museum.updateShopDay, &museum.updateShopWeek,
		                         &museum.updateShopMonth});
}

void MuseumPanel::OnClickResourceMachine(MuseumResourceMachinePanel::OpenType openType) {
	if (editor->Now() != MuseumEditor::View) return;
	FoldList();
	// The type is copied into the callback, which may run after this method has returned.
	Museum::GetMuseumResourceInfo([=] { Open<MuseumResourceMachinePanel>()->Init(openType); }, true);
}

void MuseumPanel::OnClickShowroom() {
	// Whether the screen takes a tap is asked here, after any wait in EnterShowroom, because
	// another screen may have come up by then.
	if (!Screen::WorldStands(node) && Screen::TakesTap(node))
		Museum::GetMuseumResourceInfo([] { Open<MuseumShowroomPanel>(); }, true);
}

/// Who is furnishing may tap it once more, to move it.
Task MuseumPanel::EnterShowroom() {
	// Only with the list open can a second tap mean moving the showroom, so only then is the time
	// of a double tap waited for. The mode is checked again afterwards, as that second tap may
	// have started the editing.
	if (MuseumPlacePanel::Me && MuseumPlacePanel::Me->IsListOpen()) co_await RealSeconds(PlacedView::DoubleClick);
	if (editor->Now() == MuseumEditor::View) OnClickShowroom();
}

void MuseumPanel::ShowcaseBuilt() {
	constexpr int IsReady = 3447;
	MuseumScene::Me->RedrawGrown();
	// The museum's score is worked out before it is recorded and before the screen's own
	// UpdateScore reads it.
	Museum::UpdateScore();
	Museum::RecordsRankScore();
	UpdateScore();
	Toast(IsReady);
}

void MuseumPanel::OnClickFlag() {
	if (View().Flags().empty()) return;
	FoldList();
	Open<MuseumFlagPanel>();
}

void MuseumPanel::ShowLike() {
	bool isLiked = Util::ArrayContain(Museum::Instance->todayLikeUserList, View().userID);
	At("FunctionBtn/RightUp/Like/Image1")->Show(!isLiked);
	At("FunctionBtn/RightUp/Like/Image2")->Show(isLiked);
}

void MuseumPanel::OnClickLike() {
	// The answer may arrive after the screen has closed; the reference is then empty and nothing
	// is drawn.
	Museum::Like([self = Ref(this)] {
		if (self) self->ShowLike();
	});
}

void MuseumPanel::OnClickFightRecord() {
	FoldList();
	Museum::GetRecord(View().userID, [](const std::shared_ptr<MuseumRecord> &record) {
		if (auto panel = Open<MuseumRecordPanel>()) panel->Init(record);
	});
}

/// Nothing that the player has put up is lost by one tap beside its confirmation.
void MuseumPanel::DropChanges(std::function<void()> then) {
	// With nothing pending `then` runs at once. Otherwise the question holds it, and if that
	// cannot open, `then` is dropped and the changes stay.
	if (editor->Pending().IsEmpty()) return then();
	if (auto question = Open<SmallHintPanel>()) question->Init(Word(Words::Note), Word(DropsChanges), std::move(then));
}

void MuseumPanel::OnClose() {
	if (!View().IsOwn()) return LeaveVisit();
	// The scores are told before the question, so this happens even if the player then decides to
	// stay.
	Museum::TellScores();
	DropChanges([self = Ref(this)] {
		if (self) LoadPanel::ClosePanel(self->node);
	});
}

/// The back key leaves the museum last: before that the thing in hand, the way of editing and the list.
bool MuseumPanel::StepBack() {
	// True means that the key was used up by this step, false that nothing was left to undo. Each
	// press does one step only, so a thing in hand is dropped without ending the editing.
	if (editor->DropModel()) return true;
	if (editor->Now() != MuseumEditor::View) {
		DropChanges([editor = editor] {
			if (editor) editor->Cancel();
		});
		// The key counts as used although the question may still be open; otherwise the same press
		// would go on to leave the museum.
		return true;
	}
	// Has to be read before FoldList, after which the list would no longer count as open.
	bool isListOpen = MuseumPlacePanel::Me && MuseumPlacePanel::Me->IsListOpen();
	FoldList();
	return isListOpen;
}

}
