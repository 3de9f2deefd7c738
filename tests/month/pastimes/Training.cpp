/*
 * Raises whichever strengthenable thing is furthest behind, by tapping through the screens of the
 * home. Subjects lists the candidates, CanGrow tells which of them can take a step now, and Next
 * picks the lowest of these. IsOffered asks Next, and Play takes its answer as given, so Play has
 * to be called while IsOffered still holds. Costs and levels are read from the game's own records;
 * the taps alone change them.
 */
#include "engine/base/Texts.h"
#include "game/home/strengthen/CardStudy.h"
#include "game/home/strengthen/Fodder.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "tables/equipment_strengthen_def.h"
#include "tables/pet_strengthen_def.h"
#include "tables/skill_card_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;

namespace {

// A tab of 0, as the hero and the home have, tells Play that the room has no list to choose from.
struct Subject {
	int kind, id = 1, tab = 0;
	Strengthening Now() const { return *Strengthening::Of(kind, id); }
};

/// The hero, the home, and the lines of what he wears and of his companions.
std::vector<Subject> Subjects() {
	std::vector<Subject> subjects{{Strengthening::OfHero}, {StrengthenKind::Home}};
	// A line with several worn pieces still gives one subject, since any_of is content with the
	// first.
	for (auto &row : CSV::equipment_strengthen_def::ms_table)
		if (std::ranges::any_of(row.equipment_id(), [&](int id) { return HeroInfo::Wears(row.tabs_type(), id); }))
			subjects.push_back({StrengthenKind::Equipment, row.id(), row.tabs_type()});
	for (auto &row : CSV::pet_strengthen_def::ms_table)
		if (std::ranges::any_of(row.pet_id(), [](int id) { return PetData::GetPetIDNum(id) > 0; }))
			subjects.push_back({StrengthenKind::Pet, row.id(), row.tabs_type()});
	return subjects;
}

// Fodder with anything in valued is not counted, so it cannot make a step look possible. With a
// count of 5 and 2 fed already, three plain pieces are enough.
bool CanFeed(const Strengthening &line) {
	if (!line.IsHungry()) return true;
	auto isPlain = [](const Fodder &one) { return one.valued.empty(); };
	return std::ranges::count_if(Fodder::For(line), isPlain) >= line.Fodder()->count - line.Fed();
}

bool CanGrow(const Subject &subject) {
	Strengthening now = subject.Now();
	return now.NextStep() != Strengthening::Step::None && now.StepCosts().AreMet() && CanFeed(now);
}

/// What is furthest behind of all that can grow.
std::optional<Subject> Next() {
	std::optional<Subject> next;
	// On equal levels the earlier subject stays, because the comparison is strict: the hero before
	// the home, and both before equipment and pets.
	for (const Subject &subject : Subjects())
		if (CanGrow(subject) && (!next || subject.Now().Level() < next->Now().Level())) next = subject;
	return next;
}

/// Takes what the buildings of the estate have made.
void Harvest() {
	for (auto &[id, building] : PlayerData::Me->GStregthen->OutputBuildInfoDic) {
		if (building->PropList.empty()) continue;
		Tap(Format("BuildLvUpPanel/{0}/Icon", id));
		Tap("OutputBuildPanel/Get");
		Tap("OutputBuildPanel/Ret");
	}
}

/// The skill cards that his grade and his bag allow, from the first on.
void StudyCards(Player &player) {
	// The unlock button carries no card number and acts on the card in view. So the screen is
	// moved on after each card, learnt or not, to stay in step with this loop.
	for (int id : CardStudy::OfRole()) {
		auto *card = CSV::skill_card_def::Get(id);
		if (!CardStudy::IsLearnt(*card) && CardStudy::IsWithinReach(*card) && CardStudy::StudyCosts(*card).AreMet()) {
			Tap("PlayerNurturesPanel/Left/CardInfo/UnLock");
			player.Note(Format("learns skill card {0}", id));
		}
		Tap("PlayerNurturesPanel/Left/RightBtn");
	}
}

/// Its room lies behind one of two doors of one of two houses.
std::string EnterRoom(const Subject &subject) {
	// House and door together tell the four kinds apart: hero 1 and 1, home 1 and 2, equipment 2
	// and 1, pets 2 and 2.
	bool isFirstHouse = subject.kind == Strengthening::OfHero || subject.kind == StrengthenKind::Home;
	bool isSecondDoor = subject.kind == StrengthenKind::Home || subject.kind == StrengthenKind::Pet;
	Do(Format("until IntoStrengthenPanel 60 tapping MoveEventPanel_Fight/Cancel MoveEventPanel_Fall/True "
	          "SceneInfoPanel/Button "
	          "WorldMapPanel/StrengthenBuild/{0}",
	          isFirstHouse ? 1 : 2));
	Tap(Format("IntoStrengthenPanel/Doors/{0}", isSecondDoor ? 2 : 1));
	Tap("IntoStrengthenPanel/Into");
	switch (subject.kind) {
	case Strengthening::OfHero: return "PlayerNurturesPanel/";
	case StrengthenKind::Home:
		// The icons of the buildings are on BuildLvUpPanel, so the harvest comes before the tap
		// that leads on to the home's own screen.
		Harvest();
		Tap("BuildLvUpPanel/BaseBuild");
		return "HomeNurturesPanel/";
	case StrengthenKind::Equipment: return "EquipNurturesPanel/";
	default: return "PetNurturesPanel/";
	}
}

} // namespace

bool Training::IsOffered() { return WorldRecords::IsPassed(1005) && Next(); }

bool Training::Play(Player &player) {
	constexpr int StepsInARow = 10;
	if (!WorldMap::Enter(player)) return false;
	Subject subject = *Next();
	std::string room = EnterRoom(subject);
	if (subject.tab) {
		Tap(Format("{0}Left/Tips/{1}", room, subject.tab));
		Tap(Format("{0}Left/Scroll View/Viewport/Content/{1}", room, subject.id));
	}
	// Asked anew before each step, as the last one has used up materials and may have changed what
	// the next one costs.
	for (int steps = 0; steps < StepsInARow && CanGrow(subject); steps++) {
		if (subject.Now().IsHungry()) {
			Tap(room + "Right/Material/Special/Icon");
			Tap(room + "ChooseMaterialUI/Automatic");
			Tap(room + "ChooseMaterialUI/True");
		}
		Tap(room + "Right/Uplifted");
	}
	// Only the hero's room shows the skill cards, and it is still open here.
	if (subject.kind == Strengthening::OfHero) StudyCards(player);
	player.Note(Format("has trained {0} {1} to level {2}", subject.kind, subject.id, subject.Now().Level()));
	return true;
}

bool Training::IsGoalReached() { return Strengthening::Of(Strengthening::OfHero)->Level() > 0; }
