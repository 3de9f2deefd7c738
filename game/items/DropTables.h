#pragma once

#include "game/items/PropInfo.h"

#include <optional>

/// Rolls what drops by a row of drop_def. Season, weather and daytime change the chances and the counts. Nothing comes
/// of a missing row but a line in the log. Part of DropModule.
///
/// Every count is multiplied by BuyNum. Where it says "once", one random number decides about all entries of the row,
/// so that entries side by side exclude each other; else each entry has its own.
class DropTables {
public:
	/// As texts like "掉落类型=1|掉落ID=10|掉落数量=3", one for each hit.
	static std::vector<std::string> AnalysisDrop(int DropID, float BuyNum, int ExtraNum); ///< once
	static std::vector<std::string> AnalysisDrop_2(int DropID, float BuyNum);
	static std::vector<std::string> AnalysisDrop_5(int DropID, float ExtraDropPara, float BuyNum); ///< once

	/// As items, equal ones added up. ExtraDropPara widens each entry's window.
	static Records<PropInfo> AnalysisDrop_3(int DropID, float BuyNum);
	static Records<PropInfo> AnalysisDrop_3(const std::vector<int> &DropID, float BuyNum);
	static Records<PropInfo> AnalysisDrop_4(int DropID, float ExtraDropPara, float BuyNum);
	static Records<PropInfo> AnalysisDrop_6(int DropID, float BuyNum); ///< once
	/// Rolls a row so many times, each time once.
	static Records<PropInfo> AnalysisDropTimes(int DropID, int times);

	/// How much the environment favours an entry.
	static float EnvironmentEffectPara(int DropID, int index);

	/// One of everything that may drop.
	static Records<PropInfo> DropIDToPropList(int DropID);
	static std::string AnalysisDropToString(int DropID);
	static std::vector<std::string> GetDropDesc(const std::vector<std::string> &DropInfoList);

	/// Adds a drop to a list, to the count of an equal item if there is one.
	static void Merge(Records<PropInfo> &items, const PropInfo &drop);

	static std::string DropText(int type, int ID, int Num);
	/// Of a drop's text only the numbers count. Nothing comes of a damaged one but a line in the log.
	static std::optional<PropInfo> ReadDrop(std::string_view drop);
};
