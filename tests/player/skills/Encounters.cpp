// Going to a herd, and fighting it or working on it.
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/instance_event_def.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"

using namespace Judgement;

// Takes him to an event on the map and starts it. Player::Meet goes through tool, clothes, health,
// the event's presence and the way there in that order; a check that fails is acted upon and ends
// the call, so Meet has to be called again until the event begins. GetReadyFor also sets
// keepsHisClothes, which stops LookAfterHimself from changing them again.
static constexpr int PlainTools[] = {1011, 5011, 6011, 7011}; ///< by the kind of event

// True if he had to set out, false if he is there already, so callers return on true.
bool Player::GoTo(int place) {
	place = Screens::PlaceOf(place);
	if (Screens::Place() == place) return false;
	Note(Format("heads for {0}", place));
	Screens::HeadFor(place);
	return true;
}

bool Player::GetReadyFor(const CSV::instance_event_def &event) {
	int kind = event.event_type();
	// Every kind but PickUp needs something in its tool slot. Kinds count from 1, hence the index
	// one lower below.
	if (kind != EventKind::PickUp && !HeroInfo::EquipArray()[EventKind::ToolSlot(kind)].ID) {
		isMakingTool = true;
		return Wear(PlainTools[kind - 1]);
	}
	// Set anew for each event, so the next one that is no beehive frees his clothes again.
	keepsHisClothes = event.event_target() == KnownMonster::Beehive;
	if (keepsHisClothes && Wear(GearWear::Smock)) return true;

	// Dice may fall badly, and the way home takes its toll.
	double needed = std::min<double>(CostOf(event) * 1.3 + 80, Hero::GetHeroAttrib(Attributes::Hp) * 0.9);
	// A cost of 100 asks for 210 health, but with a maximum of 200 for no more than 180, or he
	// would rest for ever. Costs below 20 never send him to bed.
	if (CostOf(event) < 20 || PlayerData::GetHero()->Hp >= needed) return false;
	Rest();
	return true;
}

void Player::Meet(const CSV::instance_event_def &event, int count) {
	if (GetReadyFor(event)) return;
	if (!IsThere(event)) return Wait(Format("event {0}", event.id()));
	if (GoTo(event.instance_id())) return;
	if (!Finger::WaitFor([&] { return Screens::CanMeet(event.id()); }, 5))
		throw Interrupted(Format("event {0} is not to be seen", event.id()));
	Note(Format("meets {0}, for about {1} health", event.id(), Truncate(CostOf(event))));
	fights += event.event_type() == EventKind::Fight;
	// Meeting something ends the wait that CountWait adds up.
	waited = 0;
	Screens::Meet(event.id(), count);
}
