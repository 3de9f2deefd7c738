/*
 * Holds what a unit does in each of its states. The moving ones share a loop: they give Walk a
 * goal, and Reached is called with a box, notes it through SetNow and decides whether to go on,
 * turn or change state. Work runs on time instead, through OnUpdate. Make hands the controller one
 * object for each state its ai_type has, and these objects are used again each time the state
 * returns.
 */
#include "game/modes/expedition/causeway/events/UnitStates.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/config/GamePara.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/causeway/events/MapEventController.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tables/survive_monster_grow.h"

#include <algorithm>

namespace OutMapEventitems {

namespace {

constexpr int Chances = 10000;
int Roll() { return Random::Range(1, Chances); }

int Apart(Coordinate a, Coordinate b) { return HexagonMap::posDistance(a, b); }
Vec2 PlaceOf(Coordinate box) { return HexagonMap::Me->GetPos(box); }

/// Those that move know how far from home they go, and how far they see.
class Moving : public IState {
public:
	using IState::IState;

protected:
	int Farthest() const { return unit.survive_Monster_Grow->farthest_range(); }
	bool IsFar(Coordinate box) const { return Apart(unit.Home(), box) >= Farthest(); }
	// The player must be within range of home as well as of the box; a unit that has strayed does
	// not notice him beside it if he is too far from its home.
	bool SeesPlayer(Coordinate box) const {
		int range = unit.survive_Monster_Grow->patrol_range();
		return Apart(unit.Player(), unit.Home()) <= range && Apart(unit.Player(), box) <= range;
	}
	/// A box around home, at least as far away as it dares to go, or where the map ends.
	Coordinate SomewhereAround() const {
		// A farthest_range of 0 counts as 1, so the goal is not simply home. With 3, each axis
		// moves by 3 up to about 6, with a sign of its own.
		int most = std::max(Farthest(), 1);
		int columns = Random::Range(most, 2 * most), rows = Random::Range(most, 2 * most);
		Coordinate home = unit.Home();
		return HexagonMap::Me->GetMapScopeBox(
		    {home.x + (Roll() < Chances / 2 ? -columns : columns), home.y + (Roll() < Chances / 2 ? -rows : rows)});
	}
};

class EventChase : public Moving {
public:
	using Moving::Moving;
	void OnStart() override { Plan(); }

private:
	void Plan() {
		unit.Walk(unit.Speed(true), unit.PlayerPosition(), [this](Coordinate box) { Reached(box); });
	}
	void Reached(Coordinate box) {
		constexpr int Near = 2;
		unit.SetNow(box);
		if (IsFar(box)) {
			// With ai_type 1 the initial state is Rest, which starts nothing, so the walk home
			// goes on while the unit rests. A Stand in an OnExit of this state would cut that walk
			// off.
			unit.Walk(unit.Speed(true), PlaceOf(unit.Home()), [&unit = unit](Coordinate on) { unit.SetNow(on); });
			unit.SetInitialState();
		} else if (Apart(OldPosition, unit.Player()) > Near) {
			// The walk leads to where the player stood when it was planned. It is planned anew
			// only once he is more than 2 boxes from the place last noted.
			OldPosition = unit.Player();
			Plan();
		}
	}
	Coordinate OldPosition = Coordinate::none; ///< of the player, when it last looked
};

class EventEscape : public Moving {
public:
	using Moving::Moving;
	void OnStart() override {
		OldPosition = unit.Player();
		Plan();
	}

private:
	void Plan() {
		constexpr float Step = 89;
		Vec2 place = unit.node->LocalPos(), away = place - unit.PlayerPosition();
		// On the player's very spot there is no direction, and dividing by the length would spoil
		// the goal; the unit then stays about where it is.
		if (float length = away.Length(); length > 1e-5f) away = away / length;
		unit.Walk(unit.Speed(true), place + away * (float(Farthest()) * Step),
		          [this](Coordinate box) { Reached(box); });
	}
	void Reached(Coordinate box) {
		constexpr int Near = 2;
		unit.SetNow(box);
		if (IsFar(box)) return unit.TransformState(Rest);
		if (Apart(OldPosition, unit.Player()) <= Near) return;
		OldPosition = unit.Player();
		Plan();
	}
	Coordinate OldPosition;
};

class EventHangOut : public Moving {
public:
	using Moving::Moving;
	void OnStart() override { ChooseTarget(); }
	// This ends the pending pause as well as the walk, and it runs before OnStart of Escape, so
	// the new walk is not halted.
	void OnExit() override { unit.Stand(); }

private:
	void ChooseTarget() {
		OldTargetBox = SomewhereAround();
		MoveStartBox = unit.Now();
		Walk(OldTargetBox);
	}
	void Walk(Coordinate box) {
		unit.Walk(unit.Speed(false), PlaceOf(box), [this](Coordinate on) { Reached(on); });
	}
	void Reached(Coordinate box) {
		constexpr int Goes = 4999, Turns = 5999;
		unit.SetNow(box);
		if (SeesPlayer(box)) return unit.TransformState(Escape);
		if (IsFar(box)) return Walk(unit.Home());
		// At the goal a new one is always chosen after a pause. On the way, about half the boxes
		// are passed by, and of the rest about six in ten lead to a new goal: roughly three boxes
		// in ten. The starting box never does.
		bool isThere = box == OldTargetBox;
		if (!isThere && (box == MoveStartBox || Roll() > Goes)) return;
		if (isThere || Roll() <= Turns) unit.Afterwards([this] { ChooseTarget(); });
	}
	Coordinate OldTargetBox, MoveStartBox;
};

class EventPatrol : public Moving {
public:
	using Moving::Moving;
	void OnStart() override {
		// Home counts as the last goal, so the first walk leads outwards.
		OldBox = unit.Home();
		ChooseTarget();
	}
	void OnExit() override { unit.Stand(); }

private:
	/// Out and home in turn.
	void ChooseTarget() {
		OldBox = OldBox == unit.Home() ? SomewhereAround() : unit.Home();
		unit.Walk(unit.Speed(false), PlaceOf(OldBox), [this](Coordinate box) { Reached(box); });
	}
	void Reached(Coordinate box) {
		unit.SetNow(box);
		if (SeesPlayer(box)) return unit.TransformState(Chase);
		if (IsFar(box) || box == OldBox) unit.Afterwards([this] { ChooseTarget(); });
	}
	Coordinate OldBox;
};

/// The hero works at it, which wears his tool out, and may hurt him.
class EventWork : public IState {
public:
	using IState::IState;

	void OnStart() override {
		progress = 0;
		// If the row needs 20 and the parameters give 5 a tick and 0.5 seconds a tick, that is 4
		// ticks, or 2 seconds. The lower bound keeps a parameter of 0 from dividing by zero.
		float ticks = float(unit.survive_Instance_Event->need_durability()) / std::max(GamePara(48, 1), 0.001f);
		NeedTime = ticks * GamePara(47, 1);
		Show(true);
		Attack();
	}
	/// Not under the screen that tells of his death: the work itself may have been too much for him.
	void OnUpdate() override {
		if (Screen::WorldStands()) return;
		// Testing before the bar grows lets a full bar be shown once before the work ends.
		if (progress >= 1) return unit.WorkEnd();
		progress = NeedTime > 0 ? std::min(progress + Clock::Step() / NeedTime, 1.0f) : 1;
		Show(true);
	}
	void OnExit() override {
		// Work broken off at 0.4 passes on 0.4 as its share of the cost but is not counted as a
		// use.
		OutMapUtil::PropConsume(unit.survive_Instance_Event->id(), progress);
		if (progress >= 1) unit.CountUse();
		Show(false);
	}

private:
	void Show(bool on) {
		unit.node->At("Slider")->Show(on);
		unit.node->Find<Image>("Slider/Image")->fill.amount = progress;
	}
	void Attack() {
		constexpr int Attacks = 1, DefenceOfAttack = 5, BeatenBy = 202;
		auto *monster = unit.survive_Monster_Def;
		if (!monster || monster->monster_ai_type() != Attacks) return;
		float lost = 0;
		// The two lists are read in pairs, as far as the shorter one goes. A strength of 30
		// against a defence of 12 costs 18; 10 against 12 costs nothing and does not lessen the
		// other losses.
		for (int i = 0; i < std::min(monster->att_attri().size(), monster->att_attri_num().size()); i++) {
			int attack = monster->att_attri()[i], strength = monster->att_attri_num()[i];
			if (attack > 0 && strength > 0)
				lost += std::max(float(strength) - float(Hero::GetHeroAttrib(attack + DefenceOfAttack, true)), 0.0f);
		}
		if (lost <= 0) return;
		Hero::ChangeHeroHp(-lost);
		if (HeroInfo &hero = *PlayerData::GetHero(); hero.Hp <= 0)
			hero.DeadInfo.Reason = Format(Word(BeatenBy), DescFormat::GetDesc(monster->monster_name()));
	}
	float progress = 0, NeedTime = 0;
};

} // namespace

std::unique_ptr<IState> IState::Make(State_Type state, int ai_type, MapEventController &unit) {
	constexpr int Chases = 1, Patrols = 2, Flees = 3;
	switch (state) {
	case Rest: return std::make_unique<IState>(unit);
	case Work: return std::make_unique<EventWork>(unit);
	// Patrolling units need Chase too, since EventPatrol changes to it on seeing the player.
	case Chase: return ai_type >= Chases ? std::make_unique<EventChase>(unit) : nullptr;
	case Patrol: return ai_type == Patrols ? std::make_unique<EventPatrol>(unit) : nullptr;
	case HangOut: return ai_type == Flees ? std::make_unique<EventHangOut>(unit) : nullptr;
	case Escape: return ai_type == Flees ? std::make_unique<EventEscape>(unit) : nullptr;
	case InitState: break;
	}
	return nullptr;
}

} // namespace OutMapEventitems
