/*
 * Gives the tests of the invasion's screens a hero on guard and short ways to tap, read and fill
 * lists. Helpers build a node's path from a list and a name, and Tap or Widget follows it on the
 * canvas. Several paths depend on whether a run is going on, because other panels hold the side
 * list and the units then; they are worked out at each call and should not be kept across the
 * start of a run.
 */
#pragma once

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/ui/GameHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/game/home/invasion/OnGuard.h"

/// The same hero, for tests that tap through the screens of the invasion.
class AtTheGate : public OnGuard {
protected:
	enum Things { Gate = 1101, Wall = 2101, Tower = 2200, Spikes = 4101, Dog = 10030, Crab = 11001, RedLizard = 11016 };
	static constexpr int Timber = 10002, Stone = 10000, TrainingItem = 602, Grease = 101, BoneMeal = 102;
	static constexpr int SkillPoints = 500, Notes = 11, Trophy = 603, Claw = 15501, Tusk = 15502;

	static HomeInvasionInfo &Invasion() { return InvasionRecords::Invasion(); }
	static void Give(const Costs &items) {
		for (auto [type, id, count] : items) DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	}
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
	// Returns a reference, so tests can set the purse as well as read it.
	static auto &Gold() { return PlayerData::GetHero()->Gold; }
	/// As if these levels had been won with three stars.
	static void Win(std::initializer_list<int> levels) {
		for (int level : levels) {
			Invasion().ScoringStarList.push_back(Format("{0}_3", level));
			Invasion().PassLvList.push_back(level);
		}
	}

	// The brackets keep a path together that contains blanks, such as one through "Scroll View".
	void Tap(const std::string &path) { Do("tap [" + path + "]"); }
	/// Expects a tap to be answered with that text last.
	void ExpectToast(const std::string &path, const std::string &text) {
		// Drops earlier hints, so that an old text cannot pass for the answer to this tap.
		GameHintPanel::ClearAllSuspensions();
		Tap(path);
		EXPECT_EQ(Toast(), text) << path;
	}
	static NodeRef Widget(const std::string &path) { return Canvas::Node()->At(path); }
	/// The names of a list's entries.
	static std::vector<std::string> Entries(const std::string &list) {
		std::vector<std::string> names;
		// Hidden entries and those about to be removed are still among the children and must not
		// be counted.
		for (const NodeRef &entry : Widget(list + "/Scroll View/Viewport/Content")->Children())
			if (entry->Shown() && !entry->Dying()) names.push_back(entry->name);
		return names;
	}
	static std::string Entry(const std::string &list, int name) {
		return Format("{0}/Scroll View/Viewport/Content/{1}", list, name);
	}

	/// The side list, on one of its tabs.
	enum Tabs { Gates = 1, Walls, Towers, Stings, Pets };
	static std::string SideList() {
		return InvasionRecords::IsRunning() ? "PlacePetPanel/1/BuildList" : "HomeBuildPlacePanel/1/BuildList";
	}
	static std::string SideButton(const char *name) {
		return std::string(InvasionRecords::IsRunning() ? "PlacePetPanel/1/" : "HomeBuildPlacePanel/1/") + name;
	}
	// Taps the button only while the list is hidden; with the list open it merely changes the tab.
	void OpenTab(int tab) {
		if (!Widget(SideList())->Shown()) Tap(SideButton("Image"));
		Tap(Format("{0}/Tips/{1}", SideList(), tab));
	}
	void Pick(int tab, int entry) {
		OpenTab(tab);
		Tap(Entry(SideList(), entry) + "/Image");
	}
	void BeginRecovery() {
		OpenTab(1);
		Tap(SideList() + "/Recovery");
	}
	/// What stands at that place of its list.
	void TapBuilding(int index) { TapUnit("DefendBuild", index); }
	void TapPet(int index) { TapUnit("Pet", index); }

	// Asking moves the game on by 4, so whatever else is under way advances as well.
	static bool IsClockRunning() {
		int64_t before = PlayerData::GetWorldInfo()->TheWorldTimeLong;
		Game::Pass(4);
		return PlayerData::GetWorldInfo()->TheWorldTimeLong > before;
	}

private:
	// During a run buildings and pets share one list: pet 0 is "InvasionList/0_Pet" then and
	// "PetList/0" otherwise.
	void TapUnit(const char *kind, int index) {
		Tap(Format(InvasionRecords::IsRunning() ? "HomePanel/Image/InvasionList/{1}_{0}/Image"
		                                        : "HomePanel/Image/{0}List/{1}/Image",
		           kind, index));
	}
};
