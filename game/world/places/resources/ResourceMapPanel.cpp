/*
 * Shows two resource maps with their rewards, tries and renewal time, and sends the hero into one.
 * Created fills in what stays the same through ShowSide, while Frame refreshes the lock,
 * countdown, tries and task marks. Both get their data from SideOf, which joins a table row with
 * the saved state of that map. Go checks travel, lock and tries itself, so entering does not hang
 * on how the button looks.
 */
#include "game/world/places/resources/ResourceMapPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/GameCDManager.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/resources/PassConditionHintPanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/instance_disorder_def.h"

#include <algorithm>

COMPONENT_NAME(ResourceMapPanel)

namespace {

enum Map : int { Left = 1, Right }; ///< rows of instance_disorder_def
constexpr int UnlockOffer = 1150;
enum : int {
	ToPass = 9400,
	LaterWins = 855,
	MayYield = 2763,
	Rumour = 851,
	RenewsIn = 852,
	TriesLeft = 853,
	StillLocked = 1004,
	UnlockIt = 1038,
	AboutTheMap = 2764,
	NotGrownBack = 15501
};

// Only the right map can be locked; the left one is open from the start.
bool IsLocked(int map) { return map == Right && !FileSaveData::Me->GProperty.functionAccess.IsUnLockRescoureMap; }

} // namespace

// A short-lived view of one map. entries and wasPassed are copies, so Frame and Go build a new one
// whenever they need the current state.
struct ResourceMapPanel::Side {
	const CSV::instance_disorder_def *row;
	std::string path;
	// Refers to the save itself, so writing to it in Created changes the stored time.
	std::string &since;
	int entries;
	bool wasPassed;
};

ResourceMapPanel::Side ResourceMapPanel::SideOf(int map) {
	ResourceMapInfo &maps = *PlayerData::Me->resourceMapInfo;
	auto *row = CSV::instance_disorder_def::Find(map);
	if (map == Left) return {row, "Left/", maps.Map_1_UpdateTime, maps.Map_1_Num, maps.IsPassMap_1};
	return {row, "Right/", maps.Map_2_UpdateTime, maps.Map_2_Num, maps.IsPassMap_2};
}

void ResourceMapPanel::Created() {
	Prepare(Places::ResourceMapBuilding, AboutTheMap);
	OnClick("Right/Lock", [this] { ShowOffer(UnlockIt, UnlockOffer); });
	for (int map : {Left, Right}) {
		Side side = SideOf(map);
		// A time of "0" means that the wait has not begun, so it starts now, before Frame shows
		// the countdown.
		if (side.since == "0") side.since = AsText(Places::WorldTime());
		if (side.row) ShowSide(side);
	}
	// Fills in the countdown, tries and button state at once instead of leaving them to the next
	// frame.
	Frame();
}

void ResourceMapPanel::Frame() {
	At("Right/Lock")->Show(IsLocked(Right));
	for (int map : {Left, Right}) {
		Side side = SideOf(map);
		// A map without a row was never filled in by ShowSide, and ShowMarks would need that row.
		if (!side.row) continue;
		SetText(side.path + "Time", Word(RenewsIn) + TimeLeft(GameCDManager::GetResourceMapCD(map), side.since));
		SetText(side.path + "Num", Word(TriesLeft) + AsText(side.entries) + "/1");
		ShowMarks(side);
		bool mayEnter = !IsLocked(map) && side.entries > 0;
		ShowAsReady(At(side.path + "Go"), mayEnter || !Places::HeroIsAt(Places::ResourceMaps)); // from afar he sets out
	}
}

void ResourceMapPanel::ShowSide(const Side &side) {
	const CSV::instance_disorder_def &row = *side.row;
	int scene = row.instance_id(), level = SystemGrowsModule::GetSystemGrowsData(SystemEnum::无序之境, scene)->Lv;
	SetText(side.path + "Name", DescFormat::GetDesc(row.name()) + " Lv:" + AsText(level));
	SetText(side.path + "Story", Word(Rumour) + DescFormat::GetDesc(row.story_desc()));
	// The row must have two of these texts, the first for the product and the second for its
	// amount.
	SetDesc(side.path + "Produce", row.produce_desc()[0]);
	SetDesc(side.path + "Amount", row.produce_desc()[1]);
	SetDesc(side.path + "NormalDesc", row.normal_drop_desc());
	SetPicture(side.path + "Icon", LoadSprite::GetSmallMap(scene));
	SetWord(side.path + "Condition/Text", ToPass);
	SetWord(side.path + "RewardTitle", MayYield);
	SetWord(side.path + "NormalTitle", LaterWins);
	ShowRewards(side, level);
	LabelButton(side.path + "Go", Places::ResourceMaps, Words::Enter);
	// Bound only for a side that has a row, which is why Go can use side.row unchecked.
	OnClick(side.path + "Go", [this, map = row.id()] { Go(map); });
	OnClick(side.path + "Condition", [scene] {
		if (auto conditions = Open<PassConditionHintPanel>()) conditions->Init(scene);
	});
}

/// One for each task of the scene.
void ResourceMapPanel::ShowMarks(const Side &side) {
	// Tasks are stored under the scene's id as text. A scene without an entry has 0 tasks, so all
	// its marks are hidden.
	auto *tasks = WorldRecords::Progress().SceneTaskDic.Find(AsText(side.row->instance_id()));
	int all = tasks ? int(tasks->size()) : 0;
	int done = tasks ? SceneTasks::CountDone(*tasks) : 0;
	for (int number = 1; NodeRef mark : At(side.path + "Marks")->Children()) {
		mark->Show(number <= all);
		// With 5 tasks and 2 done, marks 1 and 2 get picture 9, marks 3 to 5 get picture 10 and
		// later ones are hidden.
		mark->Get<Image>()->sprite = LoadSprite::GetCommen(number++ <= done ? "9" : "10");
	}
}

void ResourceMapPanel::ShowRewards(const Side &side, int level) {
	Records<PropInfo> rewards = DropPreview(side.wasPassed ? side.row->normal_drop() : side.row->first_drop());
	// The first reward is shown as the table has it. Later ones grow with the level and lose their
	// fraction: a growth of 1.5 makes 4 out of 3.
	if (side.wasPassed)
		for (auto &item : rewards)
			item->Num = Truncate(Growth(level, ResourceMapMoudle::IsRare(*item)) * float(item->Num));
	Find<RewardList>(side.path + "Rewards")->Show(rewards);
}

void ResourceMapPanel::Go(int map) {
	// Travel comes first, so from afar the button starts the journey even if the map is locked or
	// used up.
	if (SetsOutFor(Places::ResourceMaps)) return;
	if (IsLocked(map)) return Toast(StillLocked);
	Side side = SideOf(map);
	if (side.entries < 1) return Toast(NotGrownBack);
	Close();
	MapJumpModule::MapJump(side.row->instance_id(), true);
}
