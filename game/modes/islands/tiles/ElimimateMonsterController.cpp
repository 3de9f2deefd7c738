/*
 * Shows one monster on its place and its reaction to blows. Init fills the place or hides it;
 * BeInjured adds a number, a shake and a fading flash. A death hides only Picture and Attrib, not
 * the node, so Init has to show both again for the next monster.
 */
#include "game/modes/islands/tiles/ElimimateMonsterController.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/ui/tweens/AlphaChanges.h"
#include "game/ui/tweens/Glide.h"
#include "tables/island_triple_monster_def.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimateMonsterController)

void ElimimateMonsterController::Init(const ElimimateMonsterData *monster) {
	node->Show(monster != nullptr);
	if (!monster) return;
	const auto &row = monster->Row();
	float size = monster->MonsterSize();
	NodeRef picture = At("Picture");
	picture->Show(true);
	// A negative width mirrors the picture: at size 1.2 with flip_horizontal 1 the scale is -1.2
	// by 1.2.
	picture->scale = {row.flip_horizontal() == 1 ? -size : size, size, 1};
	for (const char *layer : {"Picture", "Picture/Injured"})
		Find<Image>(layer)->sprite = LoadSprite::GetUnitPicture(row.res_id());
	Find<Image>("Picture/Injured")->color.a = 0;
	Find<Image>("Attrib")->sprite = LoadSprite::GetDamageTypeIcon(monster->AttribType);
	At("Attrib")->Show(true);
}

void ElimimateMonsterController::BeInjured(int Damage, float Restrain, bool isDead) {
	constexpr int Restraint = 7850;
	std::string text = AsText(Damage);
	if (Restrain != 1) text += Format(Word(Restraint), Restrain);
	NodeRef number = Util::CloneObj(At("Damage"), node->Parent()); // where it outlasts the monster
	// The copy hangs beside this node, so both local positions are added: a place at (100, 40)
	// with Damage at (0, 30) puts it at (100, 70).
	number->SetLocalPos(node->LocalPos() + At("Damage")->LocalPos());
	number->Find<Text>("")->text = text;
	Run(Shake(), "shake");
	Find<AlphaChanges>("Picture/Injured")->Init(1, 0, 0.2f);
	if (!isDead) return;
	At("Picture")->Show(false);
	At("Attrib")->Show(false);
}

Task ElimimateMonsterController::Shake() {
	constexpr Vec2 Down{0, -10};
	co_await Glide(At("Picture"), {}, Down, 0.1f);
	co_await Glide(At("Picture"), Down, {}, 0.1f);
}

} // namespace IslandsPlunder
