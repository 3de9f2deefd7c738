/*
 * Plays the station's code locks and its computer, which evolves a pet, and checks what they leave
 * in the saved record. Enter works a lock by typing into its boxes, while the evolution is run
 * both through its panels and directly on an EvolveData. ChapterIIOptimizationData holds the wrong
 * tries, the steps taken and the running evolution, so the tests look there after a kill or a new
 * game. Limits in time are tested by setting the world's clock instead of waiting.
 */
#include "game/app/Words.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/riddles/station/CodeLock.h"
#include "game/world/riddles/station/ComputerPanel.h"
#include "game/world/riddles/station/PasswordInputModsPanel.h"
#include "tables/pet_def.h"
#include "tables/pet_evolve.h"
#include "tests/game/world/riddles/RiddleWorld.h"

using testing::ElementsAre;

namespace {

class Station : public RiddleWorld {
protected:
	enum : int { RedLizard = 11016, Dragon = 11040, Sulphur = 10019, FogCrystal = 10105, Gold = 201 };

	// Fetches the record anew on each call, so no reference to it is kept across a restart.
	static ChapterIIOptimizationData &Record() { return *ChapterIIOptimizationData::Instance.operator->(); }
	static int64_t &WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
	void Enter(const std::string &code) {
		// Boxes are counted from 1 and take one digit each. An empty code types nothing and just
		// taps Apply.
		for (int box = 1; char digit : code)
			Do(Format("type PasswordInputModsPanel/Lock/Boxes/{0}/Input {1}", box++, std::string(1, digit)));
		Do("tap PasswordInputModsPanel/Lock/Apply");
	}
};

TEST_F(Station, TheComputersLockTakesAnyNumberOfTries) {
	int opened = 0;
	Open<PasswordInputModsPanel>()->Init(1, [&] { opened++; });
	Enter("0710");
	// Turns the last digit down from 0 to 9, which makes 0719. Nothing opens until it is applied.
	Do("tap PasswordInputModsPanel/Lock/Boxes/4/Down");
	EXPECT_EQ(opened, 0);
	Do("tap PasswordInputModsPanel/Lock/Apply");
	EXPECT_EQ(opened, 1);
	Open<PasswordInputModsPanel>()->Init(1);
	Do("tap PasswordInputModsPanel/Lock/Boxes/2/Input");
	// With the cursor before the old digit, the typed one must replace it and not make a number of
	// two digits.
	Input::PressKey(KeyCode::Left, true);
	Input::Type("7");
	Do("wait 0.1");
	Do("is PasswordInputModsPanel/Lock/Boxes/2/Input 7");
	for (const char *noDigit : {"x", "-", ""}) {
		Do(Format("type PasswordInputModsPanel/Lock/Boxes/2/Input {0}", noDigit));
		Do("is PasswordInputModsPanel/Lock/Boxes/2/Input 7");
	}
	Enter("0719");
	// The lock was opened twice, but its event and its step are recorded once.
	EXPECT_THAT(PlayerData::Me->eventHappenTimes->FinishCipherEvents, ElementsAre(1));
	EXPECT_THAT(Record().FinishProcedureType, ElementsAre(ProcedureType::CrackPassword));
}

TEST_F(Station, AWrongCodeCostsAndJamsTheLockerAlsoAcrossARestart) {
	Have(Gold, 1, 4);
	Open<PasswordInputModsPanel>()->Init(2);
	// The code is right, but a try costs 5 and there are only 4, so it is refused before anything
	// is paid.
	Enter("2147");
	EXPECT_EQ(Toast(), "材料不足，无法启动！");
	Have(Gold, 1, 10);
	Enter("0615");
	EXPECT_FALSE(IsOpen("PasswordInputModsPanel"));
	SaveAndKill();
	Open<PasswordInputModsPanel>()->Init(2);
	Enter("");
	EXPECT_THAT(Toast(), testing::StartsWith("密码错误，无法启动！"));
	// Only the try with 0615 was paid for. While the lock is jammed, another one costs nothing,
	// even after the restart.
	EXPECT_EQ(Owned(Gold, 1), 5);

	auto wrongAt = int64_t(Record().GetPassWorldErrorTime(2));
	WorldTime() = wrongAt + 3599;
	EXPECT_TRUE(CodeLock::RefusesNow(2));
	// The jam lasts 3600 seconds of world time and is over on the last of them, not one later.
	WorldTime() = wrongAt + 3600;
	EXPECT_FALSE(CodeLock::RefusesNow(2));
	Open<PasswordInputModsPanel>()->Init(2);
	Enter("2147");
	EXPECT_EQ(Owned(Gold, 1), 0);
	EXPECT_EQ(Owned(Riddle, 34), 1);
}

TEST_F(Station, TheComputerEvolvesOnePet) {
	auto choose = [&](int option) {
		Open<ComputerPanel>();
		Do(Format("tap ComputerPanel/Menu/{0}", option));
		Do("tap ComputerPanel/Menu/Choose");
	};
	// Entries 2 and 3 of the menu leave the steps ReadLogs and PassGate in the record, in this
	// order.
	choose(2);
	Do("tap ComputerPanel/Ret");
	choose(3);
	DropModule::AddDropProp(103, RedLizard, 1, DropPropWay::其他);
	LoadPanel::ClearPanel();
	// Swaps the two lists so that the lizard is in the warehouse, where the computer sees it but
	// cannot use it. The same swap below brings it back.
	std::swap(PlayerData::GetPetHouse(), Warehouse::WarehouseSystem::Instance->petList);
	choose(1);
	Do("see EvolvePanel/Choice/None 小红蜥在仓库里");
	std::swap(PlayerData::GetPetHouse(), Warehouse::WarehouseSystem::Instance->petList);
	LoadPanel::ClearPanel();
	choose(1);
	Do("tap EvolvePanel/Choice/Chosen/Targets/1/Evolve");
	EXPECT_EQ(Toast(), Word(191));
	// Gives the pet a post, so that the evolution has to ask before taking it away.
	PetData::PetUp(*PlayerData::GetPetHouse()[0], PetProjectionType::出战, 0, 0);
	Have(Material, Sulphur, 5);
	Have(Material, FogCrystal, 1);
	Do("tap EvolvePanel/Choice/Chosen/Targets/1/Evolve");
	Do("see SmallHintPanel/Desc 离开岗位");
	Do("tap SmallHintPanel/True");
	// The pet leaves the house as soon as the evolution starts; until it is received, it lives in
	// the record.
	EXPECT_TRUE(PlayerData::GetPetHouse().empty());
	EXPECT_EQ(Owned(Material, Sulphur), 0);

	SaveAndKill();
	choose(1);
	Do("gone EvolvePanel/Running/Receive");
	// Shortens the evolution instead of waiting for it; the panel needs a moment to notice.
	Record().evolveData.EvolutionDuration = 0.001f;
	game.Pass(1.1);
	Do("tap EvolvePanel/Running/Receive");
	choose(1);
	EXPECT_FALSE(IsOpen("EvolvePanel"));
	ASSERT_EQ(PlayerData::GetPetHouse().size(), 1u);
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->ID, Dragon);
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->StarLv, CSV::pet_def::Get(Dragon)->star_level())
	    << "else it would gain a star at the next entry";
	EXPECT_TRUE(PlayerData::GetPetHouse()[0]->ProjectionDataDic->empty()) << "its place may be another's by now";
	using enum ProcedureType;
	EXPECT_THAT(Record().FinishProcedureType, ElementsAre(ReadLogs, PassGate, DragonEvolves));
}

TEST_F(Station, AnEvolutionNeverLosesThePet) {
	// Each case changes one row of the table and tells which pet must come out, at which level,
	// and whether it is the same object.
	const struct {
		const char *row;
		int target, id, level;
		bool isSame;
	} cases[] = {
	    {R"("extend_level": 0)", Dragon, Dragon, 0, true},
	    {R"("extend_awakening": 0, "pet_add_id": 2)", Dragon, 11020, 7, false},
	    {R"("extend_awakening": 0, "pet_add_id": 99)", Dragon, RedLizard, 7, true},
	    {R"("need_level": 0)", 12345, RedLizard, 7, true},
	};
	auto &house = PlayerData::GetPetHouse();
	for (auto &c : cases) {
		ChangedRows row(CSV::pet_evolve::ms_table, std::string(R"([{"id": 11040, )") + c.row + "}]");
		auto pet = PetData::CreatPet(RedLizard);
		pet->StarStrengthenLV = 7;
		house.clear();
		EvolveData data;
		data.Init(pet, c.target, 1);
		data.Evovle();
		// The second call must not hand out another pet.
		data.Evovle();
		ASSERT_EQ(house.size(), 1u) << c.row;
		EXPECT_EQ(std::tuple(house[0]->ID, house[0]->StarStrengthenLV, house[0] == pet),
		          std::tuple(c.id, c.level, c.isSame))
		    << c.row;
	}
	// Fills the house with a hundred entries of one pet, so the evolved one has to go to the
	// warehouse.
	house.resize(100, house[0]);
	EvolveData data;
	data.Init(PetData::CreatPet(RedLizard), Dragon, 1);
	data.Evovle();
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPetCount(), 1);
}

TEST_F(Station, NobodyGetsASecondDragonBack) {
	auto trained = PetData::CreatAddAttributePet(1); // was awakened when it came
	ASSERT_EQ(trained->awakenLv, 1);
	EvolveData data;
	data.Init(trained, Dragon, 1);
	data.Evovle();
	// The pet was awakened as a lizard and evolved later, so the refund is a lizard and not a
	// second dragon.
	PetRefund back = PetReset(PetReset::Awakening).RefundOf({trained});
	ASSERT_EQ(back.pets.size(), 1u);
	EXPECT_EQ(back.pets[0]->ID, RedLizard);
}

TEST_F(Station, AnEvolutionCountsWorldTime) {
	EvolveData data;
	WorldTime() = 100000;
	data.Init({}, Dragon, 1);
	WorldTime() = 182801;
	// 82801 of 86400 seconds have passed. The 3599 left are rounded up to a full hour.
	EXPECT_EQ(data.EvolveCountdown(), "0天01:00");
	WorldTime() = 186400;
	// Exactly one day is not enough; it takes one second more.
	EXPECT_FALSE(data.IsEvolveFinished());
	WorldTime()++;
	EXPECT_TRUE(data.IsEvolveFinished());
}

TEST_F(Station, TheRecordComesBackAsItWasSaved) {
	std::string text =
	    R"({"evolveData":{"EvolutionTime":2.5,"EvolutionDuration":1.0,"EvolutionProgress":0.5,"EvolveTarget":8},)"
	    R"("FinishProcedureType":[3,1],"PassWorldErrorTime":{"2":10.5},"FinishEvents":["3_4"]})";
	ReadSaved(Record(), Json::Parse(text).value());
	SaveAndKill();
	// Compares the text as a whole, so the order of the fields and the form of the numbers count
	// too.
	EXPECT_EQ(SavedText(Record()), text);
}

TEST_F(Station, AnotherGameInheritsNothing) {
	Record().AddFinishProcedureType(ProcedureType::PassGate);
	Record().AddPassWorldErrorTime(2, 500);
	Record().evolveData.Init(PetData::CreatPet(RedLizard), Dragon, 1);
	// After this, empty lists are left out of the text and the evolution is back to zeros.
	PlayerData::Clear();
	EXPECT_EQ(
	    SavedText(Record()),
	    R"({"evolveData":{"EvolutionTime":0.0,"EvolutionDuration":0.0,"EvolutionProgress":0.0,"EvolveTarget":0}})");
}

} // namespace
