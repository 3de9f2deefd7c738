/*
 * Makes a monster from the given id just to read its attributes, then writes them line by line
 * into a basic and an advanced column. The two arrays are read with one index, so they must keep
 * the same length.
 */
#include "game/world/places/bosses/BossAttribPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/AttributeNames.h"
#include "game/units/Monster.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/monster_riddle_def.h"

COMPONENT_NAME(BossAttribPanel)

namespace {

/// By line; 0 leaves one out.
constexpr int Basic[] = {14, 1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13};
constexpr int Advanced[] = {15, 16, 0, 17, 18, 19, 20, 21, 22, 23, 24, 25};
constexpr int Chances[] = {17, 20, 23}; ///< of 10000

std::string GetAttribNumDesc(MonsterInfo &boss, int AttribID) {
	float value = Monster::GetMonsterAttrib(boss, AttribID);
	// Chances are divided by 100 for display: 1250 of 10000 becomes 12.5%.
	return AttributeLine(AttribID, Util::ArrayContain(Chances, AttribID) ? Fixed(value / 100, 1) + "%" : AsText(value));
}

} // namespace

void BossAttribPanel::Init(int id) {
	auto boss = Bosses::Create(id);
	if (!boss) return Close();
	// The row needs no check of its own, as Create gives no monster for an id without one.
	SetDesc("Title", CSV::monster_riddle_def::Get(id)->monster_name());
	for (int line = 0; line < int(std::size(Basic)); line++) {
		SetText("Normal/" + AsText(line + 1), GetAttribNumDesc(*boss, Basic[line]));
		if (Advanced[line]) SetText("High/" + AsText(line + 1), GetAttribNumDesc(*boss, Advanced[line]));
	}
}
