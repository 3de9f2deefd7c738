/*
 * Holds the running buffs of one unit and moves them through their life. AddBuff either starts an
 * entry or feeds its points to the one Find matches, which may then climb to a higher row;
 * OnUpdate ages the entries and takes out those whose time is up. The bait buff also steers the
 * unit through FollowBait, called with the bait on adding and with nothing on removal, while
 * ClearBuff skips that call.
 */
#include "game/modes/exploration/OutMapBuffManager.h"

#include "engine/scene/Clock.h"
#include "tables/survive_buff_def.h"

#include <algorithm>

namespace NewMap_2 {

using CSV::survive_buff_def;

// One buff

void OutMapBuff::OnContinue(const survive_buff_def &again) {
	buffPoints += again.buff_points();
	age = 0;
	Upgrade();
}

/// To the highest level for which it has the points; never back.
void OutMapBuff::Upgrade() {
	// A type below 1 has no levels, and Find then matches such a buff by its id instead.
	if (survive_Buff_Def->buff_type() < 1) return;
	// The comparison is with the row reached so far, so the order of the table does not matter. If
	// levels need 0, 10 and 30 points, 12 points end at the second.
	for (const survive_buff_def &row : survive_buff_def::ms_table)
		if (row.buff_type() == survive_Buff_Def->buff_type() && row.buff_lv() > survive_Buff_Def->buff_lv() &&
		    row.buff_points() <= buffPoints)
			survive_Buff_Def = &row;
}

/// Without a time it lasts until it is taken away.
bool OutMapBuff::IsOver() const { return survive_Buff_Def->buff_time() > 0 && age >= survive_Buff_Def->buff_time(); }

// Those of a unit

int OutMapBuffManager::Find(int buffID) const {
	auto *row = survive_buff_def::Find(buffID);
	if (!row) return -1;
	auto same = std::ranges::find_if(BuffList, [&](const OutMapBuff &buff) {
		return row->buff_type() < 1 ? buff.survive_Buff_Def->id() == buffID
		                            : buff.survive_Buff_Def->buff_type() == row->buff_type();
	});
	return same == BuffList.end() ? -1 : int(same - BuffList.begin());
}

void OutMapBuffManager::AddBuff(int buffID, NodeRef bait) {
	auto *row = survive_buff_def::Get(buffID);
	bool isBait = buffID == BaitBuffID;
	if (!row || (isBait && (!bait || !FollowBait))) return;
	if (int index = Find(buffID); index >= 0)
		BuffList[size_t(index)].OnContinue(*row);
	else
		BuffList.push_back({row, row->buff_points()});
	if (!isBait) return;
	followBait = true;
	FollowBait(std::move(bait));
}

void OutMapBuffManager::RemoveBuff(int buffID) {
	if (int index = Find(buffID); index >= 0) Remove(size_t(index));
}

void OutMapBuffManager::Remove(size_t index) {
	bool wasBait = BuffList[index].survive_Buff_Def->id() == BaitBuffID;
	BuffList.erase(BuffList.begin() + std::ptrdiff_t(index));
	if (!wasBait) return;
	// The entry is gone and the flag is down before the callback runs, so it sees the finished
	// state.
	followBait = false;
	FollowBait({});
}

void OutMapBuffManager::ClearBuff() {
	BuffList.clear();
	followBait = false;
}

void OutMapBuffManager::OnUpdate() {
	for (OutMapBuff &buff : BuffList) buff.age += Clock::Step();
	// Backwards, because erasing shifts the later entries. The size is tested again since Remove
	// may call FollowBait, which could change the list.
	for (size_t i = BuffList.size(); i-- > 0;)
		if (i < BuffList.size() && BuffList[i].IsOver()) Remove(i);
}

// What they do

static float ValueOf(const std::map<int, float> &effects, int attributeID) {
	auto effect = effects.find(attributeID);
	return effect == effects.end() ? 0 : effect->second;
}

float OutMapBuffManager::GetBuffAttributeEffect(int attributeID) const {
	float sum = 0;
	for (const OutMapBuff &buff : BuffList) sum += ValueOf(buff.attributeEffectValueDic, attributeID);
	return sum;
}

float OutMapBuffManager::GetBuffAttributeEffectPercentage(int attributeID) const {
	// Shares are added, not multiplied: 0.1 and 0.2 give 1.3.
	float factor = 1;
	for (const OutMapBuff &buff : BuffList) factor += ValueOf(buff.attributeEffectPercentageDic, attributeID);
	return factor;
}

std::vector<float> OutMapBuffManager::BattleArrayWeaken() const {
	constexpr int Weakening = 3; // a type
	for (const OutMapBuff &buff : BuffList) {
		if (buff.survive_Buff_Def->buff_type() != Weakening) continue;
		std::vector<float> factors(buff.survive_Buff_Def->buff_para1().begin(),
		                           buff.survive_Buff_Def->buff_para1().end());
		// A shorter row is filled up with factors of 0, a longer one cut.
		factors.resize(4);
		return factors;
	}
	return {};
}

} // namespace NewMap_2
