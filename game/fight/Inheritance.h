#pragma once

#include "game/app/Singleton.h"

#include <functional>

namespace Dead {

/// What a dead hero leaves to the next one: a part of what he carried, in a box.
struct InheritanceData {
	explicit InheritanceData(double deadTime) {}
};

/// The boxes that wait for their heirs.
class Inheritance : public Singleton_Normal<Inheritance> {
public:
	bool IsEnable = true; ///< in the first hundred days there is no other way back than a potion

	bool HasFreeInheritanceBox() const { return true; }
	void AddInheritanceData(InheritanceData box) {}
	void ReplaceInheritanceData(int index, InheritanceData box) {}
};

/// Shows the boxes; after a death the player chooses here which of them gives way to the new one.
class InheritancePanel : public Singleton_Simple<InheritancePanel> {
public:
	void SetReplace(bool isReplace, std::function<void(int index)> callback) {}
};

} // namespace Dead
