/*
 * Keeps a map from record to unit, so that code which holds only a record can reach what shows it,
 * and does the drawing that units share: rising figures, gliding and the blast. Embody enters the
 * unit and finds its widgets, so it has to run before figures, pictures or gliding are asked for.
 * Removed takes the entry out again.
 */
#include "game/home/invasion/units/InvasionUnit.h"

#include "engine/base/Global.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/world/WorldRecords.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

static Global<std::unordered_map<const void *, Ref<InvasionUnit>>> units;

Ref<InvasionUnit> InvasionUnit::Of(const void *record) {
	auto found = units->find(record);
	return found != units->end() && found->second && found->second->node->Visible() ? found->second : nullptr;
}

void InvasionUnit::Embody(const void *record) {
	embodied = record;
	(*units)[record] = this;
	picture = Find<Image>("Image");
	lifeBar = At("Hp");
	lifeFill = Find<Image>("Hp/Image");
	lifeBar->Show(true);
}

void InvasionUnit::Removed() {
	// Another unit may have been embodied for the same record since, and its entry has to stay.
	if (auto found = units->find(embodied); found != units->end() && found->second == this) units->erase(found);
}

bool InvasionUnit::StandsStill() {
	constexpr int LastWord = 111;
	return InvasionRecords::IsPaused() || WorldRecords::Progress().GuideID == LastWord;
}

void InvasionUnit::DamageText(const std::string &hint, DamageType type) {
	constexpr size_t MostAtOnce = 6;
	constexpr float Aside[] = {0, 16, -16}, Line = 24;
	// Leaves at most five, so that there are six with the new one. The oldest goes first, and
	// figures at the front that are gone already are dropped.
	while (!hints.empty() && (!hints.front() || hints.size() >= MostAtOnce)) {
		if (hints.front()) hints.front()->Remove();
		hints.pop_front();
	}
	Vec3 start = picture->node->LocalPos() + Vec3(Aside[hints.size() % std::size(Aside)], 0);
	// Those before it make room, such as what a shield has taken for what gets through.
	float lowest = start.y;
	// From the newest to the oldest, each is lifted to at least 24 above the one after it. With a
	// start of 100 and earlier ones at 110 and 100, these go to 124 and 148.
	for (auto before = hints.rbegin(); before != hints.rend(); ++before) {
		if (!*before) continue;
		Vec3 place = (*before)->LocalPos();
		lowest = std::max(lowest + Line, place.y);
		(*before)->SetLocalPos({place.x, lowest});
	}
	NodeRef figure = Util::CloneObj(At("Damage"), node);
	figure->name = "DamageHint";
	figure->SetLocalPos(start);
	figure->Get<Text>()->text = hint;
	if (type == 爆炸伤害) figure->scale = {1.5f, 1.5f, 1.5f};
	hints.push_back(figure);
}

void InvasionUnit::ShowPicture(const Sprite *sprite) { picture->sprite = sprite; }

void InvasionUnit::Glide(Cell to, float secondsForACell) {
	constexpr float Diagonal = 1.42f;
	Vec2 here = node->LocalPos(), goal = Lattice::MiddleOf(to);
	if (here == goal) return;
	// The distance counts as at least one cell, so the pace does not drop near the goal, and a
	// unit that lags further behind catches up faster. With cells of 100 and half a second for
	// each, it is 284 a second.
	float pace = std::max(float(MapLatticeData::LatticeUnit_X), Distance(here, goal)) * Diagonal /
	             std::clamp(secondsForACell, 0.1f, 2.0f);
	node->SetLocalPos(MoveTowards(here, goal, pace * Clock::Step()));
	if (std::abs(goal.x - here.x) > 1)
		picture->node->scale.x = goal.x > here.x ? -1 : 1; // creatures are drawn facing left
}

bool BlastAnimation::Step(Node &unit) {
	constexpr float AnimationTime[] = {0.05f, 0.05f, 0.1f, 0.1f, 0.1f, 0.1f, 0.1f}, Fading = 10;
	constexpr int Harming = 3, Last = 6;
	if (!isPlaying) return false;
	bool harms = false;
	if (Clock::Game() - AnimationST > AnimationTime[AnimationIndex]) {
		auto overlay = unit.Find<Image>("ExplosiveEffect");
		overlay->sprite = LoadSprite::GetExplosiveEffect(AnimationIndex);
		overlay->NativeSize();
		// The harm comes with the fourth picture, and only once, because the index moves on right
		// below.
		harms = AnimationIndex == Harming;
		isPlaying = AnimationIndex < Last;
		overlay->node->Show(isPlaying);
		AnimationIndex = std::min(AnimationIndex + 1, Last);
		AnimationST = Clock::Game();
	}
	// The index is already that of the next picture here, so the unit begins to fade under the
	// third and is hidden from the fifth on.
	if (AnimationIndex > Harming + 1) {
		unit.At("Image")->Show(false);
		unit.At("Hp")->Show(false);
	} else if (AnimationIndex >= Harming) {
		float &alpha = unit.Find<Image>("Image")->color.a;
		alpha = std::max(alpha - Fading * Clock::Step(), 0.0f);
	}
	return harms;
}
