#include "engine/base/Texts.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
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
	return std::ranges::any_of(Tools, [&](auto tool) {
		return !HeroInfo::EquipArray()[EventKind::ToolSlot(tool.first)].ID && player.Wear(tool.second);
	});
}

} // namespace

bool Causeway::IsOffered() { return IsUrgent() || WorldRecords::IsPassed(MapIds::Storehouse); }

bool Causeway::IsUrgent() { return bool(See("OutMapMainPanel_Backup")); }

bool Causeway::Play(Player &player) {
	if (!IsUrgent()) {
		if (TakeTools(player) || player.Recover() || player.GoTo(MapIds::LighthousePoint)) return false;
		Screens::Touch(Steps);
		Tap("MapWidgetPanel_2/Button");
		Do("until OutMapMainPanel_Backup 20");
		Pass(1);
	}
	int found = 0;
	for (const NodeRef &thing : See(Objects)->Children())
		if (thing && thing->name.ends_with("_Event") && PlayerData::GetHero()->Food > EnoughForTheWay)
			found += Expedition::Visit(player, thing);
	Expedition::GoTo(player, See(Format("{0}/{1}", Objects, WayAshore)));
	Tap("MapWidgetPanel_2/Button");
	Do("until SceneMapPanel 20");
	player.Note(Format("comes back from {0} places on the causeway", found));
	finds += found;
	if (found == 0) throw EnoughForToday("the tide has brought nothing new");
	return true;
}

bool Causeway::IsGoalReached() { return finds > 0; }
