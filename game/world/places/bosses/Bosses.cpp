/*
 * Makes monsters from riddle table rows and hands them to the fight or attribute panel. An unknown
 * id gives null, which both display methods accept, so callers can pass the result of Create
 * straight on.
 */
#include "game/world/places/bosses/Bosses.h"

#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/popups/MonsterInfoPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "tables/monster_riddle_def.h"

std::shared_ptr<MonsterInfo> Bosses::Create(int id) {
	return CSV::monster_riddle_def::Get(id) ? Monster::CreateMonster(id, 0, 1, true, false) : nullptr;
}

void Bosses::Fight(std::shared_ptr<MonsterInfo> monster, Kind kind) {
	if (!monster) return;
	// The kind becomes two separate flags, and Plain leaves both false.
	if (auto panel = Open<SkillSetPanel>())
		panel->Init(monster, 0, kind == OfCrypt, kind == OfResources, FightType::其他);
}

void Bosses::ShowAttributes(std::shared_ptr<MonsterInfo> monster) {
	if (!monster) return;
	if (auto panel = Open<MonsterInfoPanel>()) panel->Init(monster);
}
