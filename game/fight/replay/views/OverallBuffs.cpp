/*
 * Fills the numbered icon slots of one side in a fixed order: buffs of the day, totems, halos,
 * then buffs of the whole side. Show resets the count of used slots, AddIcon takes the next one,
 * and those left over are hidden at the end. Taps share one UnitCard, which is filled only if its
 * Toggle reports that it is open.
 */
#include "game/fight/replay/views/OverallBuffs.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/skills/Skill.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "tables/Daily_buff_def.h"

COMPONENT_NAME(OverallBuffs)

namespace {

constexpr int Slots = 8;

std::string DailyBuffText(const std::vector<int> &ids) {
	std::vector<std::string> lines;
	// Ids without a row in the table are left out.
	for (int id : ids)
		if (auto *buff = CSV::Daily_buff_def::Get(id))
			lines.push_back(Format("{0}{1}{2}{3}", DescFormat::GetDesc(buff->name()),
			                       Punctuation::Bracketed(DailyBuff::DailyBuffModule::GetBuffGradeName(id)),
			                       Punctuation::Colon(), DescFormat::GetDesc(buff->desc())));
	return Join(lines, "\n");
}

} // namespace

void OverallBuffs::Show(const FightProgress &fight, NewFightType type, int round, Ref<UnitCard> unitCard) {
	NewFightData &data = *fight.fightData;
	card = unitCard;
	used = 0;
	// The enemy side shows its buffs of the day and totems in any fight, the player's side only in
	// fights between players.
	if (!players || IsBetweenPlayers(type)) {
		const auto &ofDay = players ? data.PlayerDailyBuffIDs : data.EnemyDailyBuffIDs;
		auto totems = Entry::ArcaneWeaponManager::StatisticsWearData(data.Totems(players));
		if (!ofDay.empty()) AddIcon(LoadSprite::GetDailyBuffIcon("icon"), DailyBuffText(ofDay));
		if (!totems.empty()) AddIcon(LoadSprite::GetDailyBuffIcon("icon"), Join(totems, "\n"));
	}
	ShowHalos(fight, round);
	ShowSideBuffs(data.SideBuffs(players), round);
	// The handler holds the fight data itself and reads the side's buffs at the time of the tap,
	// but keeps the round of this call.
	node->Get<Button>()->click.Set(
	    [this, data = fight.fightData, round] { TellOfAll(data->SideBuffs(players), round); });
	for (int slot = used + 1; slot <= Slots; slot++) At(AsText(slot))->Show(false);
}

void OverallBuffs::TellOfAll(Records<NewFightBuffInfo> buffs, int round) {
	// A side without buffs returns before Toggle, so the tap does not open an empty card.
	if (buffs.empty() || !card->Toggle(node)) return;
	// Drops buffs that begin in a later round; ShowBuffs itself leaves out only those that are
	// over. The list came by value, so the one of the fight keeps its entries.
	std::erase_if(buffs, [=](const auto &buff) { return buff->AddRound > round; });
	card->ShowValues({});
	card->ShowBuffs(buffs, {}, round, 0);
}

void OverallBuffs::ShowHalos(const FightProgress &fight, int round) {
	for (const auto &[unit, entries] : players ? fight.HeroHaloSkillIDs : fight.MonsterHaloSkillIDs)
		for (const std::string &entry : entries) {
			auto parts = Split(entry, "_");
			// An entry holds skill, round and text: "310_2_Fire" counts in round 2 only, with the
			// icon of skill 310 and the text "Fire". Entries with fewer than three parts are
			// skipped.
			if (parts.size() < 3 || parts[1] != AsText(round)) continue;
			std::string own = players ? NewFightSkillModule::MonthCardText(ToInt(parts[0])) : "";
			AddIcon(UnitLooks::BuffIcon(ToInt(parts[0])), unit + Punctuation::Colon() + (own.empty() ? parts[2] : own));
			// One halo for each unit is enough, even if more entries name this round.
			break;
		}
}

void OverallBuffs::ShowSideBuffs(const Records<NewFightBuffInfo> &buffs, int round) {
	for (const auto &buff : buffs) {
		if (round < buff->AddRound || buff->IsOverIn(round)) continue;
		AddIcon(UnitLooks::BuffIcon(buff->ID),
		        [buff, round](UnitCard &shown) { shown.ShowBuffs({buff}, {}, round, 0); });
	}
}

void OverallBuffs::AddIcon(const Sprite *picture, std::string text) {
	AddIcon(picture, [text](UnitCard &shown) { shown.ShowLines({text}); });
}

void OverallBuffs::AddIcon(const Sprite *picture, std::function<void(UnitCard &)> tell) {
	// Icons beyond the eighth are dropped, so the order of the calls in Show decides which ones
	// remain.
	if (used == Slots) return;
	NodeRef slot = At(AsText(++used));
	slot->Show(true);
	slot->Find<Image>("Icon")->sprite = picture;
	slot->Get<Button>()->click.Set([card = card, slot, tell] {
		if (!card->Toggle(slot)) return;
		// Hides the values that a unit may have left on the shared card.
		card->ShowValues({});
		tell(*card);
	});
}
