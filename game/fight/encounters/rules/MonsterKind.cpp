/*
 * Turns a row of either monster table into one common record, so that callers need not know which
 * table a monster came from. The shared columns are read in one place, and the rest are filled in
 * according to whether it is a boss.
 */
#include "game/fight/encounters/rules/MonsterKind.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/units/MonsterInfo.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"

template<class Row> static MonsterKind Common(const Row &row) {
	MonsterKind kind{.name = DescFormat::GetDesc(row.monster_name()),
	                 .picture = row.res_id(),
	                 .size = row.size(),
	                 .chanceOfHero = row.attack_player_rand(),
	                 .skills = row.skill_passivity_id()};
	// A list that begins with 0 stands for no skills; emptied here, it spares callers from meeting
	// a skill numbered 0.
	if (!kind.skills.empty() && kind.skills[0] == 0) kind.skills.clear();
	return kind;
}

std::optional<MonsterKind> MonsterKind::Of(const MonsterInfo &monster) { return Of(monster.ID, monster.IsBoss); }

std::optional<MonsterKind> MonsterKind::Of(int id, bool isBoss) {
	if (isBoss) {
		auto *row = CSV::monster_riddle_def::Get(id);
		if (!row) return {};
		MonsterKind kind = Common(*row);
		kind.isBoss = true;
		kind.description = DescFormat::GetDesc(row->monster_desc());
		kind.scale = row->res_size();
		// Bar height and hitting back keep their defaults of 0 and false, as they are filled from
		// the other table only.
		return kind;
	}
	auto *row = CSV::monster_def::Get(id);
	if (!row) return {};
	MonsterKind kind = Common(*row);
	kind.description = DescFormat::GetDesc(row->monster_explain());
	kind.scale = row->scale();
	kind.barHeight = row->event_hp_bar_y();
	kind.hitsBack = row->monster_ai_type() != 0;
	return kind;
}

std::string MonsterKind::LevelLine(int level) { return level > 1 ? Word(Words::LevelIs) + AsText(level) : ""; }

const Sprite *MonsterKind::Portrait() const {
	return isBoss ? LoadSprite::GetMapElement(picture) : LoadSprite::GetUnitPicture(picture);
}
