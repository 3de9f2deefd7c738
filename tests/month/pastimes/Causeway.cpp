/*
 * Walks out over the causeway map, visits what lies there and comes back ashore. Off the map,
 * `Play` first sees to pearls, tools, recovery and the way to the lighthouse, and any of them ends
 * the step with false, so the next call checks them again. Once on the map it skips all that and
 * carries the trip on. The visits add up in `finds`, which lasts as long as the process and
 * decides the goal.
 */
#include "engine/base/Texts.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/items/PropType.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

constexpr int Steps = 701501, WayAshore = 701502;
constexpr int EnoughForTheWay = 150; ///< food; there is hardly any out there
constexpr char Objects[] = "NewSceneMapPanel_Backup/Map/Objects";
int finds = 0;

/// Axe, pickaxe and sickle, as the sign says.
bool TakeTools(Player &player) {
	constexpr std::pair<int, int> Tools[] = {{2, 5011}, {3, 6011}, {4, 7011}}; // kinds of events, and equipment
	// Stops at the first empty slot for which `Wear` gives true; `Play` comes back for the next
	// tool.
	return std::ranges::any_of(Tools, [&](auto tool) {
		return !HeroInfo::EquipArray()[EventKind::ToolSlot(tool.first)].ID && player.Wear(tool.second);
	});
}

/// The owl takes the pearls. False when she has enough of them, or he has too few.
bool SellPearls(Player &player) {
	constexpr int PostOffice = 110101, Offer = 715600, APrice = 2, AWeek = 10;
	constexpr ItemKind Pearl{PropType::Material, 701501};
	auto owl = MapInfoModule::FindMapWidgetNature(PostOffice);
	const int *sold = owl ? owl->ShopBuyTimes.Find(AsText(Offer)) : nullptr;
	// Two pearls with nine sold still make a trip; one pearl, or ten sold, does not. No entry for
	// the offer counts as none sold.
	if (Judgement::Owned(Pearl) < APrice || (sold && *sold >= AWeek)) return false;
	if (player.GoTo(MapIds::PalmShade)) return true;
	player.Note("sells pearls");
	Screens::Touch(PostOffice);
	if (See("MapWidgetPanel_2")) Tap("MapWidgetPanel_2/Button");
	Tap(Format("WalkerBusinessmanPanel/List/Viewport/Content/{0}", Offer));
	Tap("WalkerBusinessmanPanel/Detail/Exchange");
	return true;
}

} // namespace

bool Causeway::IsOffered() { return IsUrgent() || WorldRecords::IsPassed(MapIds::Storehouse); }

bool Causeway::IsUrgent() { return bool(See("OutMapMainPanel_Backup")); }

bool Causeway::Play(Player &player) {
	if (!IsUrgent()) {
		if (SellPearls(player) || TakeTools(player) || player.Recover() || player.GoTo(MapIds::LighthousePoint))
			return false;
		Screens::Touch(Steps);
		Tap("MapWidgetPanel_2/Button");
		Do("until OutMapMainPanel_Backup 20");
		Pass(1);
	}
	int found = 0;
	// Food is looked at again before each visit, so they stop at 150, with the way ashore still to
	// be walked.
	for (const NodeRef &thing : See(Objects)->Children())
		if (thing && thing->name.ends_with("_Event") && PlayerData::GetHero()->Food > EnoughForTheWay)
			found += Expedition::Visit(player, thing);
	Expedition::GoTo(player, See(Format("{0}/{1}", Objects, WayAshore)));
	Tap("MapWidgetPanel_2/Button");
	Do("until SceneMapPanel 20");
	player.Note(Format("comes back from {0} places on the causeway", found));
	finds += found;
	// Thrown after the way ashore, so that an empty trip does not leave him out there.
	if (found == 0) throw EnoughForToday("the tide has brought nothing new");
	return true;
}

bool Causeway::IsGoalReached() { return finds > 0; }
