/*
 * Edits one attack or guard line-up on the board that the base class provides. Init copies the
 * kept places of that line-up into the working ones, from which the board is then filled.
 * Confirming commits the board, saves it under its number and closes. The overrides narrow down
 * who is offered, who may be placed and who is picked when the team arranges itself, and both
 * kinds differ only in that attackers have to be rested.
 */
#include "game/modes/museum/raids/lineups/MuseumFormationSquarePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/lineups/MuseumResumePanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumFormationSquarePanel)
SCREEN(MuseumFormationSquarePanel, .hidesHealth = true, .hasMusic = true)

void MuseumFormationSquarePanel::Created() {
	enum : int { WhoMayFight = 2774, Revive = 3411 };
	SquareBase::Created();
	heroPart = HeroPart::Removable;
	SetText("FightBtn/Text", Word(Words::OK));
	SetText("BuddyResume/Text", Word(Revive));
	SetText("LvLimitHint", Format("{0}≥{1}", Word(WhoMayFight), Museum::LeastLevel));
	OnClick("BuddyResume", [] { Open<MuseumResumePanel>(); });
}

void MuseumFormationSquarePanel::Init(PetProjectionType type, int index, std::function<void()> callback) {
	constexpr int AtMost = 3436;
	if (!Museum::IsFormation(type)) return Log::Error("未知类型");
	// The number is used as an array index below, so it has to be checked first.
	if (index < 1 || index > Museum::Formations) return Log::Error("未知阵型序列");
	closeCallback = std::move(callback);
	projectionType = type;
	formationIndex = index;
	newFightType = NewFightType::博物馆;
	isFullHP = true;
	// Line-ups count from 1 and the array from 0: line-up 1 takes 7 pets, 2 takes 6 and 3 takes 5.
	lineUp.PetLimitNum = Museum::formationPetLimitDic[size_t(index - 1)];
	SetText("CountLimitHint", Format(Word(AtMost), lineUp.PetLimitNum));
	// Has to come before InitFightData, as LoadHero reads the working place that this call writes.
	Museum::InitFormationProjection(projectionType, formationIndex);
	Museum::UpdateStateValue();
	InitFightData();
}

void MuseumFormationSquarePanel::LoadHero() {
	// Without a working place the hero does not stand in this line-up, and the board starts
	// without him.
	if (const std::string *place = PlayerData::GetHero()->ProjectionDataDic.Find(KeyOf(projectionType)))
		lineUp.Put(nullptr, BoardCell::Read(*place));
}

bool MuseumFormationSquarePanel::IsListed(const Pet &pet) const {
	return SquareBase::IsListed(pet) && pet.StarStrengthenLV >= Museum::LeastLevel;
}

bool MuseumFormationSquarePanel::MayPlace(const Member &member) const {
	return !Museum::StandsElsewhere(member, projectionType, formationIndex);
}

/// Whoever is hurt can be put into a team, but is left out where it arranges itself.
int MuseumFormationSquarePanel::WhyNobodyElse() const {
	enum : int { SomeAreHurt = 3428, AreInOtherTeams = 17784, AreBelowLevel };
	// Pets that the base class would list and that are not on the board yet, tested further by
	// `is`.
	auto isAnybodyLeft = [this](auto &&is) {
		return std::ranges::any_of(
		    *PetList, [&](auto &pet) { return SquareBase::IsListed(*pet) && !lineUp.Find(pet) && is(pet); });
	};
	// The nearest reason is tried first. With line-up 1 open, a free pet of level 5 or more gives
	// SomeAreHurt; if all of those stand in line-up 2 or 3, it is AreInOtherTeams; if just a pet
	// of level 3 is left, AreBelowLevel. With no pet left at all the base class answers.
	bool isHeroLeft = !lineUp.Find(nullptr) && MayPlace(nullptr);
	if (isHeroLeft || isAnybodyLeft([this](auto &pet) { return IsListed(*pet) && MayPlace(pet); })) return SomeAreHurt;
	if (isAnybodyLeft([this](auto &pet) { return IsListed(*pet); })) return AreInOtherTeams;
	return isAnybodyLeft([](auto &) { return true; }) ? int(AreBelowLevel) : SquareBase::WhyNobodyElse();
}

/// Those who guard need no rest.
bool MuseumFormationSquarePanel::IsResting(const Member &member) const {
	return projectionType == Museum::Attacks && Museum::IsWorn(member);
}

void MuseumFormationSquarePanel::MarkItem(NodeRef item, const Member &member) {
	auto mark = item->Find<Text>("Mark");
	// Emptied for both kinds, so a guard's item shows no mark.
	mark->text = "";
	if (projectionType == Museum::Attacks) Uncovered::Keep(mark, [member] { return Museum::Mark(member); });
}

void MuseumFormationSquarePanel::ArrangeUnits(const std::vector<Member> &pets) {
	// The hero goes in ahead of the pets, unless another line-up of this kind has him or he is
	// worn.
	if (MayPlace(nullptr) && !IsResting(nullptr)) lineUp.ArrangeHero();
	std::vector<Member> rested;
	std::ranges::copy_if(pets, std::back_inserter(rested), [this](const Member &pet) { return !IsResting(pet); });
	LineUpScreen::ArrangeUnits(rested);
}

/// Whoever has one can also clear it.
bool MuseumFormationSquarePanel::MayStart() const {
	// The line-up being edited is left out of the count, since what is saved there is about to be
	// replaced. Line-up 1 can be cleared while somebody stands in 2 or 3, but the last one cannot.
	return IsHaveHeroUnit() || Museum::HasFormation(projectionType, formationIndex);
}

void MuseumFormationSquarePanel::OnClickFightBtn() {
	constexpr int NobodyLeft = 9200;
	if (!MayStart()) return Toast(NobodyLeft);
	Commit();
	// Works on the places that Commit has just written, and clears them afterwards, so the two
	// cannot be swapped.
	Museum::SaveFormation(projectionType, formationIndex);
	OnClose();
}

void MuseumFormationSquarePanel::OnClose() {
	SquareBase::OnClose();
	// The callback is emptied before it runs, so closing again does not call it twice. It runs
	// after saving and after leaving without saving alike.
	if (closeCallback) std::exchange(closeCallback, {})();
}

}
