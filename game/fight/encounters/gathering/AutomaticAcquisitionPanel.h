#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct AutomaticAcquisitionEventData;

/// Lets the player say how many of each herd of a scene are to be gathered at one tap, and shows what that will do to
/// his tools. A run takes a month card or a gathering card.
class AutomaticAcquisitionPanel : public Dialog<AutomaticAcquisitionPanel> {
public:
	void Init(int MapID);

	void Created() override;
	void FirstFrame() override;

private:
	using Event = std::shared_ptr<AutomaticAcquisitionEventData>;

	void InitEventItem(NodeRef item, int EventID);
	void BindCount(NodeRef content, Event event);
	void ShowCount(NodeRef content, const AutomaticAcquisitionEventData &event);
	void InitDown();
	Color Warn(int need, int have, bool isMuch);
	void OnClickTrueBtn();
	void AutomaticAcquisition();

	int MapID = 0;
	bool IsShowEquipHint = false; ///< he was warned of his tools, and is asked before the run
};
