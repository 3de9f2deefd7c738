#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <vector>

namespace CSV {
class survive_buff_def;
}

namespace NewMap_2 {

/// One buff of a unit. Its row changes when it grows into the next level.
struct OutMapBuff {
	const CSV::survive_buff_def *survive_Buff_Def;
	int buffPoints;
	float age = 0; ///< seconds since it was given, or given again

	/// What it adds to an attribute, and by which share it raises it. No buff does so yet.
	std::map<int, float> attributeEffectValueDic{}, attributeEffectPercentageDic{};

	void OnContinue(const CSV::survive_buff_def &again);
	bool IsOver() const;

private:
	void Upgrade();
};

/// The buffs of one unit on an exploration map: rows of survive_buff_def. Rows of one type are levels of one buff,
/// which grows with the points that each new dose brings. Nobody takes buffs off the map, and they do not get older
/// while the unit has to stand still.
class OutMapBuffManager {
public:
	static constexpr int BaitBuffID = 1000;

	/// Set by units that can be lured: they go to that bait or, without one, back to what they did.
	std::function<void(NodeRef bait)> FollowBait;
	bool followBait = false; ///< it is being lured

	/// The bait buff needs a bait and a unit that follows it.
	void AddBuff(int buffID, NodeRef bait = {});
	/// Whatever level it has reached.
	void RemoveBuff(int buffID);
	bool HasBuff(int buffID) const { return Find(buffID) >= 0; }
	/// Drops them all, and leaves the unit where it is.
	void ClearBuff();
	/// The unit calls it in each frame in which it lives.
	void OnUpdate();

	/// What they add to an attribute, and by what factor they raise it.
	float GetBuffAttributeEffect(int attributeID) const;
	float GetBuffAttributeEffectPercentage(int attributeID) const;
	/// The four factors by which a line-up is weakened; none without such a buff.
	std::vector<float> BattleArrayWeaken() const;

private:
	int Find(int buffID) const; ///< -1 for none
	void Remove(size_t index);

	std::vector<OutMapBuff> BuffList;
};

} // namespace NewMap_2
