#pragma once

#include "game/world/elements/ElementPopup.h"

/// Shows an element, and leaves it to the opener what its two buttons do.
class MapWidgetDescPanel : public Dialog<MapWidgetDescPanel, ElementPopup> {
public:
	using Action = std::function<void()>;
	void Init(int WidgetID, Action trueCallback, Action falseCallback);

	Vec3 GetGuidePosition(int guideID) const override;

private:
	void OnClickBtn() override { OnColse(callback); }
	void OnClickRet() override { OnColse(falseCallback); }
	void OnColse(Action answer);

	Action callback, falseCallback;
};
