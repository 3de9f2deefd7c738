#pragma once

#include "engine/ui/Panel.h"

#include <memory>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

/// Keeps the item of a widget, whose id is its node's name, as its state says: there or not, used and counting down,
/// marked for a task. It also brings the widget back when its time has come.
class MapWidgetShow : public Panel {
public:
	void Created() override;
	void Frame() override;
	void ShowName();

	/// Whether that widget has an item even while it is not there, for an animation to reveal.
	static bool WaitsUnseen(int id);

private:
	bool FollowsOwnRule();
	void ShowUsed();
	void ShowUnused();
	bool IsBeaten() const;
	int Picture() const; ///< what it looks like now
	void ShowPicture(int picture);
	void FadeIn();
	void SetTaskHint();
	void UpdateViticulture();

	const CSV::part_respond_event_def *row = nullptr;
	std::shared_ptr<MapWidgetNature> WightInfo;
	Ref<Image> WightImage;
	int shownPicture = 0;
	bool isCountingDown = false, isGrowing = false;
};
