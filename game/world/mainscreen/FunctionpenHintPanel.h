#pragma once

#include "engine/base/Global.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// Announces features that have opened, one after the other. Each counts as open once its announcement is closed; the
/// icon of one with a button on the main screen then flies there.
class FunctionpenHintPanel : public Dialog<FunctionpenHintPanel> {
public:
	void Created() override;

	/// Rows of function_open_def.
	void Init(std::vector<int> functions);
	/// Steps back until the story of a task that has begun is told, and then that of the feature itself.
	void Hide();

	void OnClickTrue() { Confirm(); }
	void OnClickFalse();

private:
	bool Confirm();
	int Story() const;
	Task ShowAfterPlots();

	std::vector<int> OpenFunctionID;
	int OldFunctionID = 0;  ///< shown last
	int ToldFunctionID = 0; ///< whose story was told last
};
