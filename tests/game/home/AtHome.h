#pragma once

#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/items/Backpack.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <map>

/// A hero at home with nothing built and an empty backpack.
class AtHome : public PlayingTest {
protected:
	static constexpr int Stone = 10000, Fibre = 10001, Timber = 10002, Reed = 10010;
	/// Counts by type and id.
	using Bag = std::map<std::pair<int, int>, int>;

	void SetUp() override {
		game.Begin("at-home");
		game.Pass(0.1);
		EmptyBag();
	}
	static void EmptyBag() {
		PlayerData::GetbackpackInfo()->PropList.clear();
		TheHero().Gold = 0;
	}
	static void Give(const Costs &items) {
		for (auto [type, id, count] : items) DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	}
	static Bag Owned() {
		Bag bag;
		for (auto &prop : PlayerData::GetbackpackInfo()->PropList) bag[{prop->Type, prop->ID}] += prop->Num;
		if (TheHero().Gold != 0) bag[{PropType::Gold, 0}] = TheHero().Gold;
		return bag;
	}
	static Bag BagOf(const Costs &items) {
		Bag bag;
		for (auto [type, id, count] : items) bag[{type, id}] += count;
		return bag;
	}

	static FunctionBuild &Building(int type) {
		return **std::ranges::find(PlayerData::Me->FunctonBuildList, type, [](auto &build) { return build->Type; });
	}
	/// Makes the building of a type stand as that row.
	static FunctionBuild &Stand(int type, int id) {
		FunctionBuild &build = Building(type);
		build.ID = id;
		build.IsBuild = true;
		build.Durable = BuildGenerate::GetBuildAbrasion(id);
		HomeFunctionPanel::Me->InitBuildList();
		return build;
	}
	/// Taps a building in the home's picture.
	void Visit(int id) { Do(Format("tap HomeFunctionPanel/Image/BuildList/*_{0}/Image", id)); }

	/// Saves, kills the game and goes on with it.
	void SaveAndRestart() {
		Do("later 1s");
		game.Restart();
		Do("resume");
		game.Pass(0.1);
	}
	/// Expects a tap to be answered with that text alone.
	void ExpectToast(const std::string &button, const std::string &text) {
		game.Pass(1 / 60.0);
		GameHintPanel::ClearSuspension();
		Do("tap " + button);
		EXPECT_EQ(Toast(), text) << button;
	}

	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }
	static FunctionAccess &Rights() { return FileSaveData::Me->GProperty.functionAccess; }
	static int64_t &WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
	static NodeRef Widget(const std::string &path) { return Canvas::Node()->At(path); }
};
