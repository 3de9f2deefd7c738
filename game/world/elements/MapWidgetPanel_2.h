#pragma once

#include "game/world/elements/ElementPopup.h"

/// The pop-up of a passage to another map (types 3 and 10), and of somebody to talk or trade with (all other types).
class MapWidgetPanel_2 : public Dialog<MapWidgetPanel_2, ElementPopup> {
public:
	/// `callBack` runs after a journey through a passage.
	void Init(MapWidgetNature &widgetNature, std::function<void()> callBack = {});

	void Created() override;

private:
	bool IsPassage() const;
	void InitType_3();
	void InitType_4_5();
	Task UpdateConsumeText();
	void OnClickBtn() override;
	void OnClickType3Btn();
	void OnClickotherTypeBtn();
	void OnClickTalk();

	std::function<void()> JumpCallBack;
};
