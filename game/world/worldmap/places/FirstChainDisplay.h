#pragma once

#include "engine/ui/Panel.h"

/// Shows the first chain of riddles on the world map, one stage at a time: the butterflies that call the giant lizard,
/// the bridge to the turtles and their altar, and the sunbeam that finds the stone table.
class FirstChainDisplay : public Panel {
public:
	void Created() override;
	void PlaceElements();
	/// In every frame.
	void InitMapElement();

	/// That of a map element with this name, which is loaded only when it changes.
	static void ShowPicture(Node &element, const std::string &name);

	/// The distance of a point from the line between two others.
	static float pointToLine(Vec2 p1, Vec2 p2, Vec2 p0);

private:
	void InitPlayTips_1();
	void InitPlayTips_2();
	void InitPlayTips_3();
	void ShowTurtles(bool areThere);
	void UpdateSunshine();
	Vec2 TurnSunshine();
	void ShowHiddenElement(int number, bool isLocked, bool isLit);
	void SetMarkerFlicker();

	NodeRef PlayTips_1, PlayTips_2, PlayTips_3;
};
