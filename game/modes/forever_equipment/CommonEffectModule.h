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
	/// Tells of each effect of a table's row that applies: its place in the lists, and its value.
	template<class Row, class Use> static void ForEffects(const Row &row, const EventPara &query, Use &&use) {
		for (int i = 0; i < row.effect_ids().size(); i++) {
			if (row.effect_ids()[i] != query.type) continue;
			TabPara entry{float(row.effect_ids()[i]), float(row.is_percent()[i]), row.effect_paras1()[i],
			              row.effect_paras2()[i], row.effect_paras3()[i]};
			if (float value = GetEffectAdd(entry, query); value != 0) use(i, value);
		}
	}

	/// What they add to a number, by the kind of effect and what it is for.
	static float GetAllEffectAddNum(int effectType, int para1, int para2);
	/// The share that they add to it: 0.1 for 10 percent.
	static float GetAllEffectAddPara(int effectType, int para1, int para2);
	/// A number with both.
	static float Raised(float number, int effectType, int para1, int para2);
};
