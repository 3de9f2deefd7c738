#pragma once

#include "engine/ui/Panel.h"

#include <optional>

/// One value of a pet, now and after a step of its growth.
struct PetGain {
	std::string label, now, next; ///< `next` is empty when no step follows

	PetGain(std::string label, std::string now, std::string next);
	/// Shown as whole numbers.
	PetGain(std::string label, float now, std::optional<float> next);
};

/// What a step of growth would bring, in lines that are called "1", "2" … Layouts place it with <petgains>.
class PetGains : public Panel {
public:
	void Show(const std::vector<PetGain> &gains);
};
