#pragma once

#include "engine/ui/Panel.h"

#include <functional>

/// What the buttons of the main screen open.
class CornerButtons : public Panel {
public:
	void Created() override;
	void Frame() override;

	void OnClickStop();
	/// The small lists above the lower row: the story's, and that of the companions.
	void OnClickPlot();
	void OnClickPet();

private:
	void Bind(const char *button, std::function<void()> open);
	void BindStatus();
	void BindScreens();
	void BindLocked();
	void OpenList(const char *list, const char *button);
	void CloseRightDownList();

	double ClickPlotTime = 0; ///< when a list was last opened, in real seconds
};
