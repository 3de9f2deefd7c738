#pragma once

#include <map>
#include <string>
#include <vector>

/// What makes a skill or the place of a monster unusable. Packing the content refuses such rows; the game, which may
/// have downloaded its tables, leaves them out.
namespace RowChecks {

struct SkillFacts {
	int effect = 0;
	bool alwaysOn = false;
	std::vector<float> parameters;
	int expansion = 0;
};

struct SkillFault {
	int id;
	const char *column;
	std::string text;
};

/// Too few parameters for the effect, and circles of expansions or of skills that list skills.
std::vector<SkillFault> FaultySkills(const std::map<int, SkillFacts> &skills);

/// One column of a line-up while it is filled.
class Column {
public:
	/// Lines count from 1. Null when the unit now stands there, else why it cannot.
	const char *Place(int firstLine, int size);

private:
	unsigned taken = 0; ///< a bit for each line
};

} // namespace RowChecks
