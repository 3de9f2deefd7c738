#pragma once

/// The bonuses of artifacts, home skills and bonds of permanent equipment, added up.
class CommonEffectModule {
public:
	/// One effect of a table's row.
	struct TabPara {
		float type, isPercent, para1, para2, value;
	};
	/// What somebody wants to know the bonus of.
	struct EventPara {
		int type, isPercent, para1, para2;
	};
	/// The entry's value where it applies, else 0. Effects that come by chance are rolled at each call.
	static float GetEffectAdd(const TabPara &entry, const EventPara &query);

	/// What they add to a number, by the kind of effect and what it is for.
	static float GetAllEffectAddNum(int effectType, int para1, int para2);
	/// The share that they add to it: 0.1 for 10 percent.
	static float GetAllEffectAddPara(int effectType, int para1, int para2);
	/// A number with both.
	static float Raised(float number, int effectType, int para1, int para2);
};
