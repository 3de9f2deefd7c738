/*
 * Fills in a warning before a fight. The left button closes the panel first and then runs the
 * callback, and an empty callback leaves it at closing.
 */
#include "game/world/places/prompts/SpecialFightHintPanel.h"

COMPONENT_NAME(SpecialFightHintPanel)

void SpecialFightHintPanel::Init(std::string Desc, std::string hint, std::string LeftBtnName, std::string RightBtnName,
                                 std::function<void()> callback) {
	SetText("Desc", std::move(Desc));
	SetText("Hint", std::move(hint));
	SetText("Fight/Text", std::move(LeftBtnName));
	SetText("Away/Text", std::move(RightBtnName));
	OnClick("Fight", [this, callback] {
		Close();
		if (callback) callback();
	});
}
