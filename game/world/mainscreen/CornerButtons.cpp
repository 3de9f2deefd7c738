/*
 * Ties the buttons of the main screen to what they open, once, when the panel is created. Bind
 * lets a press through while the world runs and clicks are allowed; the pause button and the two
 * chilun arrows are tied without it. Most presses add a panel by its name, and a few ask the
 * player's progress first. The two pop-out lists share one time stamp, which Frame reads to close
 * them.
 */
#include "game/world/mainscreen/CornerButtons.h"

#include "engine/base/Texts.h"
#include "engine/ui/Input.h"
#include "game/app/DescFormat.h"
#include "game/app/Util.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/OperationPlace.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MainAttribInfoPanel.h"
#include "game/world/TimeSchedule.h"
#include "game/world/mainscreen/CornerGroups.h"
#include "tables/Boss_of_World_def.h"
#include "tables/function_open_def.h"
#include "tables/instance_def.h"

// The first belongs to Plot, the second to Pet. CloseRightDownList looks at them in this order.
static constexpr const char *Lists[] = {"RightDown/List1", "RightDown/List2"};

void CornerButtons::Created() {
	BindStatus();
	BindScreens();
	BindLocked();
	Bind("RightDown/Plot", [this] { OnClickPlot(); });
	Bind("RightDown/Pet", [this] { OnClickPet(); });
	// Not through Bind, which swallows presses while the world stands still: this button must also
	// end the pause.
	OnClick("UpRight/Stop", &CornerButtons::OnClickStop);

	auto groups = node->Get<CornerGroups>();
	Bind("Retracted", [groups] { groups->OnClickRetracted(); });
	// These go around Bind as well, so the lower row can be folded and unfolded during a pause,
	// while Retracted cannot.
	for (const char *button : {"chilun", "RightDown/chilun"}) OnClick(button, [groups] { groups->OnClickChelunBtn(); });
}

/// While the world stands still only the button that lets it go on works.
void CornerButtons::Bind(const char *button, std::function<void()> open) {
	OnClick(button, [open = std::move(open)] {
		// Both conditions are read at the press and not when the button is tied, so one binding
		// serves as long as the button does.
		if (!TimeSchedule::Me->IsTimeOut && ListenMouseClick::GetButtonIsCanClick()) open();
	});
}

void CornerButtons::BindStatus() {
	static constexpr std::pair<const char *, int> Pages[] = {
	    {"UpLeft/Hp", 1},       {"UpLeft/Vigor", 2}, {"UpLeft/Food", 3},    {"UpRight/Season", 4},
	    {"UpRight/Weather", 5}, {"UpRight/Temp", 6}, {"UpRight/TimeBG", 7},
	};
	for (auto [button, page] : Pages)
		Bind(button, [page] {
			LoadPanel::AddPanel("MainAttribInfoPanel");
			if (MainAttribInfoPanel::Me) MainAttribInfoPanel::Me->Init(page, OperationPlace::Normal);
		});
	static constexpr std::pair<const char *, int> Sheets[] = {{"RightDown/Hero", 1}, {"RightDown/Bag", 3}};
	for (auto [button, page] : Sheets)
		Bind(button, [this, page] {
			// Hides List1 alone. An open List2 stays until Frame closes it.
			At(Lists[0])->Show(false);
			LoadPanel::AddPanel("PlayerInfoPanel");
			if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->Init(page);
		});
}

void CornerButtons::BindScreens() {
	static constexpr std::pair<const char *, const char *> Screens[] = {
	    {"RightDown/Task", "TaskPanel"},
	    {"RightDown/Achievement", "AchievementPanel"},
	    {"RightDown/Box", "HandymanChestsPanel"},
	    {"RightDown/Salvage", "SalvagePanel"},
	    {"RightDown/IslandsPlunder", "IslandsPlunderMapPanel"},
	    {"RightDown/Museum", "MuseumPanel"},
	    {"RightDown/List1/Notice", "DebrisPanel"},
	    {"RightDown/List1/Target", "MainTargetPanel"},
	    {"RightDown/List1/HomeAdornment", "HomeAdornmentPanel"},
	    {"RightDown/List2/PetList", "BuddyCabinListPanel"},
	    {"RightDown/List2/PetPhone", "BuddyCabinBookPanel"},
	    {"RightDown/List2/Awaken", "AwakenPanel"},
	    {"UpLeft/Shop", "ShopPanel"},
	    {"UpLeft/LimitShop", "ShopPanel"},
	    {"UpLeft/DayTask", "DayAndWeekTaskPanel"},
	    {"UpLeft/Codex", "CodexPanel"},
	    {"UpLeft/Festival", "FestivalPanel"},
	    {"UpLeft/AccumulatedRecharge", "AccumulatedRechargePanel"},
	    {"UpLeft/MuseumSignIn", "MuseumSignInPanel"},
	    {"UpRight/Set", "SystemPanel"},
	    {"UpRight/Ad", "AttribAdsPanel"},
	    {"UpRight/RankList", "RankListPanel"},
	    {"UpRight/ResourceRecovery", "InheritancePanel"},
	    {"UpRight/Activity", "ActivityAnnouncementPanel"},
	    {"UpRight/IslandAssassin", "IslandAssassinMainPanel"},
	    {"UpRight/TotemExchange", "TotemExchangePanel"},
	};
	// Each lambda keeps its own copy of the pointer to the panel's name. The name is a literal, so
	// it is still there after the loop.
	for (auto [button, panel] : Screens)
		Bind(button, [this, panel] {
			At(Lists[0])->Show(false);
			LoadPanel::AddPanel(panel);
		});
}

/// Opens a screen that waits for a scene to be passed, or tells for which.
static void OpenAfter(int scene, const char *panel) {
	// A passed scene opens its panel at once and the rest is skipped. Otherwise the scene's name
	// is put into text 1350; without a row in instance_def the name stays empty and the hint still
	// comes.
	if (Util::ArrayContain(PlayerData::Me->explorationSchedule->PassSceneID, scene)) return LoadPanel::AddPanel(panel);
	auto *row = CSV::instance_def::Get(scene);
	std::string name = row ? DescFormat::GetDesc(row->instance_name()) : "";
	LoadPanel::AddPanel("ShowHintInfoPanel");
	ShowHintInfoPanel::Me->Init(DescFormat::GetWorldStockDesc(689), Format(DescFormat::GetWorldStockDesc(1350), name));
}

void CornerButtons::BindLocked() {
	Bind("RightDown/Artifact", [this] {
		At(Lists[0])->Show(false);
		// The scene to be passed is the first parameter of this row. Without the row a press does
		// no more than hide the list.
		auto *row = CSV::function_open_def::Get(2);
		if (row) OpenAfter(row->function_open_para1(), "ArtifactPanel");
	});
	Bind("RightDown/BossOfWorld", [this] {
		// Comes before the list is hidden, so during an invasion the press changes nothing at all
		// and gives no hint.
		if (PlayerData::Me->homeInvasion->InvasionIsHappen) return;
		At(Lists[0])->Show(false);
		auto *row = CSV::Boss_of_World_def::Get(1);
		if (row) OpenAfter(row->unlock_map(), "BossOfWorldPanel");
	});
	Bind("RightDown/List2/FormUp", [] {
		if (PlayerData::Me->explorationSchedule->PetHouseIsUnLock)
			LoadPanel::AddPanel("BuddyCabinFormUpPanel");
		else
			GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(1596));
	});
}

void CornerButtons::OnClickStop() {
	if (!ListenMouseClick::GetButtonIsCanClick()) return;
	// The flag is turned over first and then asked: a press that begins the pause adds PausePanel,
	// one that ends it only clears the flag.
	TimeSchedule::Me->IsTimeOut = !TimeSchedule::Me->IsTimeOut;
	if (TimeSchedule::Me->IsTimeOut) LoadPanel::AddPanel("PausePanel");
}

// The lists of the lower row

void CornerButtons::OnClickPlot() {
	NodeRef list = At(Lists[0]);
	if (list->Shown())
		list->Show(false);
	else
		OpenList(Lists[0], "RightDown/Plot");
}

void CornerButtons::OnClickPet() {
	// Read before the loop below hides both lists. Afterwards List2 would always look closed, and
	// a second press on Pet would open it again instead of closing it.
	bool isOpen = At(Lists[1])->Shown();
	for (const char *list : Lists) At(list)->Show(false);
	At("RightDown/List2/FormUp/Lock")->Show(!PlayerData::Me->explorationSchedule->PetHouseIsUnLock);
	if (!isOpen) OpenList(Lists[1], "RightDown/Pet");
}

void CornerButtons::OpenList(const char *list, const char *button) {
	// Starts the ten seconds again for either list, as both are measured from this one stamp.
	ClickPlotTime = Clock::Real();
	// Button and list both lie under RightDown, so the button's local x also fits the list. The
	// list keeps its own height.
	At(list)->SetLocalPos({At(button)->LocalPos().x, At(list)->LocalPos().y});
	At(list)->Show(true);
}

/// A press elsewhere closes the open list, and so do ten seconds.
void CornerButtons::Frame() {
	if (TimeSchedule::Me->IsTimeOut) return;
	if (Input::Down() && ListenMouseClick::CloseHomeFunctionList()) CloseRightDownList();
	// A list opened at second 100 is still there at 110 and goes on the first frame after it. From
	// then on the call comes on every frame and finds nothing to hide until a list is opened
	// again.
	if (Clock::Real() - ClickPlotTime > 10) CloseRightDownList();
}

void CornerButtons::CloseRightDownList() {
	// One call hides one list at most. Plot does not close List2, so both can be open; then List1
	// goes first and List2 with the next call.
	for (const char *list : Lists)
		if (At(list)->Shown()) return At(list)->Show(false);
}
