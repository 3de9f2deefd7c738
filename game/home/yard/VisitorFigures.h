#pragma once

#include "engine/ui/Panel.h"

class MapWidgetNature;

/// Shows the visitors of the home, or how long they stay away, and opens what each has to offer.
class VisitorFigures : public Panel {
public:
	void Created() override;
	void FirstFrame() override { Run(ShowWidget()); }

	/// Opens an element by its type.
	static void WidgetFunction(MapWidgetNature &visitor);

private:
	Task ShowWidget();
	void ShowFigure(const std::string &path, int WidgetID, bool mayCome);
	void Bind(const std::string &path, int WidgetID, std::string action);
	static void OnClickFigure(int WidgetID, const std::string &action);
};
