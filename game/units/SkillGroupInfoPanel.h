#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Pet;

/// Tells about the skills of a pet.
class SkillGroupInfoPanel : public Dialog<SkillGroupInfoPanel> {
public:
	void Init(const std::shared_ptr<Pet> &pet, int page) { NotYet(); }
};
