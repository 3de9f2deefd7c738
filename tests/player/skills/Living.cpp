// Eating, healing, sleeping and waiting.
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/Sleep.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/units/Attributes.h"
#include "game/world/MapIds.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Judgement;

// Keeps him fed, healed and rested, and keeps count of his waiting. LookAfterHimself meets one
// need at each call, the most pressing first, and returns whether it did anything. Rest goes to
// bed; Wait does so too if the bed is free, and otherwise Linger passes a few seconds. Both waits
// end in CountWait, which stops the whole run when one and the same wait grows too long.
static constexpr int Bed = 1000;
static constexpr int Nap = 4; ///< hours

bool Player::LookAfterHimself() {
	auto use = [&](const char *what, int place) {
		// A negative place means that the bag holds nothing fitting, and the next need gets its
		// turn.
		if (place < 0) return false;
		const PropInfo &item = *PlayerData::GetbackpackInfo()->PropList[place];
		Note(what + PropModule::GetPropName(item.Type, item.ID));
		Screens::UseFromBag(place);
		return true;
	};
	// Taken before he eats or heals, so that the true lows are kept.
	leastHealth = std::min(leastHealth, Share(Attributes::Hp));
	leastFood = std::min(leastFood, Share(Attributes::Food));
	if (Share(Attributes::Food) < 0.7 && use("eats ", BestMeal())) return meals++, true;
	// Raw food is left for real hunger, below 0.2, and does not count as a meal.
	if (Share(Attributes::Food) < 0.2 && (use("eats ", PlaceInBag(RawFish)) || use("eats ", PlaceInBag(RawMeat))))
		return true;
	if (Share(Attributes::Hp) < 0.4 && use("takes ", BestMedicine())) return true;
	if (!keepsHisClothes && use("puts on ", BetterGear())) return true;
	if (use("opens ", FirstInBag(PropType::Chest))) return true;
	// With 6 hours until the sun he lies down only at 0.05 vigour or less, otherwise already at
	// 0.3.
	bool mustStayUp = FirstChain::HoursToSpare().value_or(24) < 7;
	if (Share(Attributes::Vigour) > (mustStayUp ? 0.05 : 0.3) || Sleep::CoolDownLeft() > 0) return false;
	Rest();
	return true;
}

void Player::Rest(int mostHours) {
	if (Build(Bed) || GoTo(MapIds::Home)) return;
	if (Sleep::CoolDownLeft() > 0) return Finger::Pass(10);
	// The worse of the two decides: health at 0.9 and vigour at 0.4 leave 0.6 missing, which makes
	// 12 hours.
	double missing = 1 - std::min(Share(Attributes::Hp), Share(Attributes::Vigour));
	int hours = missing > 0.5 ? 12 : missing > 0.25 ? 8 : Nap;
	// Two hours are kept for the way. With 9 to spare the limit is 7, so 12 hours shrink to 8 and
	// then to 4; below a nap it does not go.
	mostHours = std::min(mostHours, FirstChain::HoursToSpare().value_or(24) - 2);
	while (hours > Nap && hours > mostHours) hours -= Nap;
	Note(Format("sleeps for {0} hours", hours));
	nights += Screens::Sleep(hours);
}

bool Player::Recover() {
	if (Share(Attributes::Hp) > 0.85) return false;
	Rest();
	return true;
}

void Player::Wait(const std::string &what) {
	// Without a bed he lingers, for Rest would start to build one.
	if (Sleep::CoolDownLeft() > 0 || !BuildGenerate::IsHaveBuild(Bed)) return Linger(what);
	double since = Clock::Real();
	Note("goes to bed to wait for " + what);
	Rest(Nap); // or he might sleep through it
	CountWait(what, Clock::Real() - since);
}

void Player::Linger(const std::string &what) {
	constexpr double AWhile = 5;
	Note("waits for " + what);
	Finger::Pass(AWhile);
	CountWait(what, AWhile);
}

void Player::CountWait(const std::string &what, double seconds) {
	constexpr double GivesUp = 15 * 60;
	// The exchange stores the new reason and hands back the old one. The same reason adds to the
	// sum, 300 and 5 making 305, while another one starts from zero.
	waited = (std::exchange(awaited, what) == what ? waited : 0) + seconds;
	allWaits += seconds;
	longestWait = std::max(longestWait, waited);
	if (waited > GivesUp) throw std::runtime_error("he has waited a quarter of an hour for " + what);
}
