#pragma once

#include "game/fight/encounters/rules/Exchange.h"

#include <memory>

struct DefenseBuild;
struct FunctionBuild;
struct HomeBuildInfo;
struct MonsterInfo;
struct Pet;

/// The dice of the home's defence: one attack each, without a second blow or an answer. Attributes are worked out once
/// for each unit and then kept until the next fight is announced. Part of FightRule.
class InvasionRolls {
public:
	using Invader = const std::shared_ptr<MonsterInfo> &;
	using Guard = const std::shared_ptr<Pet> &;
	using House = const std::shared_ptr<HomeBuildInfo> &;

	static float Monster_GetMonsterAttrib(Invader Mon, int AttribID);
	static float DefendBuildModule_GetDefendBuildAttrib(int BuildID, int AttribID);
	static float HomeBuildModule_GetBuildAttrib(House build, int AttribID);
	static float PetData_GetBaseAttrib(Guard pet, int AttribID);
	static float PetData_GetPetFightAttrib(Guard pet, int AttribID);
	static void ClearCache();

	static Blow MonsterVsDefendBuildAtt(Invader mInfo, const DefenseBuild &defendBuild);
	static Blow MonsterVsHomeBuildAtt(Invader mInfo, House Build);
	static Blow MonsterVsHomePetAtt(Invader mInfo, Guard pet);
	static Blow DefendBuildVsMonsterAtt(Invader mInfo, const DefenseBuild &defendBuild);
	static Blow FunctionBuildVsMonsterAtt(const FunctionBuild &FBuild, Invader mInfo);
	static Blow HomePetVsMonsterAtt(Invader mInfo, Guard pet);
};
