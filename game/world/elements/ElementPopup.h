#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/elements/MapElementModule.h"

/// What the pop-ups of map elements have in common: name, picture, a text, the cost line with its help, and one
/// button. Layouts place all that with <element>.
class ElementPopup : public Panel, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("Button")); }
	void Created() override;

protected:
	virtual void OnClickBtn() = 0;
	virtual void OnClickRet() { Close(); }
	void Close() { LoadPanel::ClosePanel(node); }

	/// Shows an element as it is before its use. False when there is no such row.
	bool Present(int id);
	/// The same for one with a state; without either the pop-up closes.
	bool Present(MapWidgetNature *widgetNature);
	void ShowTexts(std::string_view desc, std::string_view button);
	void ShowCost(const ElementCost &cost);
	/// Any other text in the cost's place; an empty one hides the line.
	void ShowCostLine(std::string line);

	const CSV::part_respond_event_def *row = nullptr;
	std::shared_ptr<MapWidgetNature> state;

private:
	void OnClickMaterialHelp();
};

/// A pop-up whose element takes some seconds of work. Who leaves before the bar is full has paid nothing.
class WorkPopup : public ElementPopup {
protected:
	virtual ElementCost Cost() const = 0;
	/// The work is done, and its cost is at hand.
	virtual void InitState_3() = 0;

	void InitState_1();
	void InitState_2();
	bool hasBegun = false;

private:
	Task UpdateSlider();
};
