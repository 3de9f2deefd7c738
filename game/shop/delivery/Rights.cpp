/*
 * Turns a row of the rights table into changes of the account's FunctionAccess and lists, and
 * turns them back. Giving and taking back both run through Change, told apart by `isGiven`. It
 * first lets ChangeNumbers look the function_type up in the member tables, then handles in a
 * switch what needs lists, bosses or a refresh. The two steps overlap on purpose: a type can have
 * a switch in a table and a case below. Numbers are added anew at each giving, so a right given
 * twice counts twice.
 */
#include "game/shop/delivery/Rights.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/shop/ShopRecords.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/world/OpenMap.h"
#include "game/world/entry/EnterGameModule.h"
#include "tables/system_mall_authority_function_def.h"

#include <algorithm>

using namespace ShopRecords;

namespace {

using Row = CSV::system_mall_authority_function_def;
using Access = FunctionAccess;

/// Values of function_type that are more than one switch or number.
enum Kind {
	FirstItems = 4,
	SeniorBlacksmith = 6,
	MoreFirstItems = 10,
	MasterCraftsman = 11,
	FirstSkill = 18,
	LastSkill = 25,
	ResourceMonster = 42,
	StrongerBoss = 43,
	InvasionTime = 44,
	GamePassBox = 47
};

// Pairs a function_type with a pointer to a member, so the tables hold no account data and stay
// valid when the account changes. Passing such a list by value copies only a view of its elements.
template<class T> using Members = std::initializer_list<std::pair<int, T Access::*>>;

// By function_type: what is switched on, what grows by para1, and what by para5.
const Members<bool> Switches = {
    {1, &Access::NondestructiveResurrection},
    {5, &Access::JuniorBlacksmith},
    {6, &Access::SeniorBlacksmith},
    {7, &Access::UnlockTurret},
    {8, &Access::Chick},
    {9, &Access::PetHate},
    {11, &Access::MasterCraftsman},
    {16, &Access::Practice_makes_perfect},
    {41, &Access::IsUnLockRescoureMap},
    {45, &Access::IsBuyStrengthenAnimalInvasion},
    {46, &Access::IsBuyPiggyBankLvUp},
    {48, &Access::collectionCard},
};
const Members<double> Shares = {
    {3, &Access::MoveSpeed},   {12, &Access::SleepPara}, {13, &Access::CrystalPara},
    {14, &Access::MasterArts}, {15, &Access::DrugArts},  {17, &Access::Dexterity},
};
// These are whole numbers: the fraction of para1 is cut off before it is added, while Shares keep
// it.
const Members<int> Limits = {
    {2, &Access::PetHouseLimit},           {26, &Access::CardLimit},
    {27, &Access::AddEquipType_1_LvLimit}, {28, &Access::AddEquipType_2_LvLimit},
    {29, &Access::AddEquipType_3_LvLimit}, {30, &Access::AddEquipType_4_LvLimit},
    {35, &Access::AddPetType_1_LvLimit},   {36, &Access::AddPetType_2_LvLimit},
    {37, &Access::AddPetType_3_LvLimit},
};
// Kept as text, so ChangeNumbers reads the number, adds to it and writes it back.
const Members<std::string> Damages = {
    {31, &Access::AddEquipType_1_Damage}, {32, &Access::AddEquipType_2_Damage}, {33, &Access::AddEquipType_3_Damage},
    {34, &Access::AddEquipType_4_Damage}, {38, &Access::AddPetType_1_Damage},   {39, &Access::AddPetType_2_Damage},
    {40, &Access::AddPetType_3_Damage},
};
// The types here also stand in Limits, so one right of type 27 raises its level limit by para1 and
// its advance limit by para5.
const Members<int> AdvanceLimits = {
    {27, &Access::AddEquipType_1_AdvanceLimit}, {28, &Access::AddEquipType_2_AdvanceLimit},
    {29, &Access::AddEquipType_3_AdvanceLimit}, {30, &Access::AddEquipType_4_AdvanceLimit},
    {35, &Access::AddPetType_1_AdvanceLimit},   {36, &Access::AddPetType_2_AdvanceLimit},
    {37, &Access::AddPetType_3_AdvanceLimit},
};

// The pointer leads into the live account, so writing through it changes the account itself. Null
// means that the table has nothing for this type.
template<class T> T *MemberFor(Members<T> members, const Row &row) {
	for (auto [kind, member] : members)
		if (kind == row.function_type()) return &(Account().functionAccess.*member);
	return nullptr;
}

// The tables are tried one after the other, not as alternatives, since a type may be in two of
// them. A para1 of 5 adds 5 when given and takes 5 off when taken back; a share of 3 would then
// stop at 0.
void ChangeNumbers(const Row &row, bool isGiven) {
	float sign = isGiven ? 1 : -1, amount = sign * row.para1();
	if (bool *on = MemberFor(Switches, row)) *on = isGiven;
	if (double *share = MemberFor(Shares, row)) *share = std::max(*share + amount, 0.0);
	if (int *limit = MemberFor(Limits, row)) *limit = NumFormat::Sum(*limit, Truncate(amount));
	if (int *limit = MemberFor(AdvanceLimits, row)) *limit = NumFormat::Sum(*limit, Truncate(sign * row.para5()));
	if (std::string *damage = MemberFor(Damages, row)) *damage = AsText(std::max(0.0f, ToFloat(*damage) + amount));
}

// Giving does not look for duplicates, and taking back removes one entry only, so an id that two
// rights have given survives the loss of one.
void ChangeList(std::vector<int> &list, int id, bool isGiven) {
	if (isGiven)
		list.push_back(id);
	else if (auto found = std::ranges::find(list, id); found != list.end())
		list.erase(found);
}

// There is one entry to a boss, under its id as text: a later right replaces the strength of an
// earlier one, and taking either back removes the entry. The dictionary is changed before
// StrengthenBoss is called, so that the call finds the new state.
void ChangeBoss(int boss, int stronger, bool isGiven) {
	Counts &bosses = Account().functionAccess.BossStrengthDic;
	if (isGiven)
		bosses[AsText(boss)] = stronger;
	else
		bosses.Erase(AsText(boss));
	Monster::StrengthenBoss();
	// Me is null while no map is open. The event list is set up again only after giving.
	if (isGiven && OpenMap::Me) OpenMap::Me->InitEventList();
}

void Change(int id, bool isGiven) {
	const Row *row = Row::Find(id);
	if (!row) return;
	ChangeNumbers(*row, isGiven);
	Access &access = Account().functionAccess;
	int kind = row->function_type(), first = Truncate(row->para1()), second = Truncate(row->para2());
	// Goes on only if the list does not yet agree with the wish: giving needs the skill to be
	// absent, taking back needs it to be there. So a skill is not entered twice.
	if (kind >= FirstSkill && kind <= LastSkill && isGiven != Util::ArrayContain(Account().BuySkillList, first))
		ChangeList(Account().BuySkillList, first, isGiven);
	switch (kind) {
	case FirstItems:
	case MoreFirstItems:
		ChangeList(access.InitialDropIDList, second, isGiven);
		// Only giving hands the drop on; taking back just strikes its id from the list here.
		if (isGiven) EnterGameModule::PurchaseDrop(second);
		return;
	// ChangeNumbers has already set the switch of these two, so the attributes are worked out from
	// the new value.
	case SeniorBlacksmith:
	case MasterCraftsman: return Hero::UpdateCacheHeroEquipAttribute();
	case ResourceMonster: return ChangeList(access.UnLockResourceMonsterList, first, isGiven);
	case StrongerBoss: return ChangeBoss(first, second, isGiven);
	case InvasionTime:
		// Both parameters go into one text with an underscore between them; "0" stands there once
		// the right is gone.
		access.AnimalInvasionTime = isGiven ? Format("{0}_{1}", row->para1(), row->para2()) : "0";
		return;
	case GamePassBox: return ChangeList(Account().BuyGamePassBoxList, first, isGiven);
	}
}

} // namespace

void Rights::DropFunction(int id) { Change(id, true); }
void Rights::DeleteFunction(int id) { Change(id, false); }
