#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Pet;
struct Skill;
namespace CSV {
class pet_def;
}

/// Tells what a pet does in formation fights, skill by skill, or how one that stays at home defends it.
class SkillGroupInfoPanel : public Dialog<SkillGroupInfoPanel> {
public:
	void Created() override;
	/// With IsShowDisable each skill has a switch, which changes that record of the pet.
	void Init(const std::shared_ptr<Pet> &pet, bool IsShowDisable);
	void OnClickClose();

	/// A skill's description with its first parameters filled in, whatever they mean.
	static std::string GetValue(int UnitLv, int SkillID);

private:
	void ShowDefence(const CSV::pet_def &species);
	void ShowSkills(const CSV::pet_def &species, bool withSwitches);
	void AddRow(const Skill &skill, int unlockType, int unlockLevel, bool withSwitch);
	std::string Description(const Skill &skill, bool isOpen) const;
	void Switch(const Skill &skill);
	void LabelSwitches();

	std::shared_ptr<Pet> pet;
};
