#pragma once

#include "engine/ui/Panel.h"

/// The small lists that open above buttons of the lower row, one at a time: the story's, that of the companions, and
/// the tasks', which comes when the button of the tasks is held.
class PopOutLists : public Panel {
public:
	enum List { Story, Companions, Tasks, Count };

	void Created() override;
	void CloseSmallUI();
	/// A press elsewhere closes the open list, and so do ten seconds.
	void UpdatePlotState();

	void OnClickPlot();
	void OnClickPet();
	NodeRef Of(List list) const;
	bool isHoldingTasks = false; ///< the tap that ends this is not meant for the tasks themselves

private:
	void Open(List list, const char *button);

	double ClickPlotTime = 0; ///< when one was last opened, in real seconds
};
