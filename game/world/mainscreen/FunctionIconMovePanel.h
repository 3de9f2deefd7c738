#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// The icon of a new feature flies to its place on the main screen. Nothing can be pressed meanwhile.
class FunctionIconMovePanel : public Dialog<FunctionIconMovePanel> {
public:
	void Frame() override;

	/// The first of these rows of function_open_def flies; the others are announced afterwards.
	void Init(std::vector<int> functions);

private:
	void Arrive();

	std::vector<int> OpenFunctionID;
	Vec3 StartPosition, DestinationPosition;
	float flown = 0; ///< seconds
};
