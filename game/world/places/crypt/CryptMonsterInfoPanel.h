#pragma once

#include "game/world/places/crypt/CryptPanel.h"

namespace CSV {
class skill_passivity_def;
}

/// The guardian of the crypt's present storey: its skills, and how to beat it.
class CryptMonsterInfoPanel : public Dialog<CryptMonsterInfoPanel, CryptPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void InitMonsterSkill(CSV::Ints skills);
	void InitSkillInfoUI(const CSV::skill_passivity_def &skill);

	std::vector<int> skills;
	int shownSkill = 0; ///< the one whose details are open
};
