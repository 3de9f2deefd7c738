#pragma once

#include <string>

/// What a project asks for before it advances to its next level, and how screens put it. Part of ScienceCityModule.
class AdvanceTerms {
public:
	static bool GetAdvanceIsFinish(int row);
	static bool GetAdvanceIsFinish(int row, int type, int para1, int para2, int para3);
	static std::string GetAdvanceDesc(int row, int type, int para1, int para2, int para3);
};
