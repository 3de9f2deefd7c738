/*
 * Fills in the title, policy text, button and hint once when the panel is created, and is hidden
 * rather than closed. The hint comes from a public static method, so it can be shown without this
 * panel, too.
 */
#include "game/login/title/PrivacyPanel.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TextAsset.h"

COMPONENT_NAME(PrivacyPanel)

void PrivacyPanel::Created() {
	OnClick("Ret", &PrivacyPanel::Hide);
	OnClick("True", &PrivacyPanel::Hide);
	SetText("Title", Word(1295));
	SetText("True/Text", Word(Words::Confirm));
	SetText("Scroll View/Viewport/Content/0", TextAsset::Load("Commom_"));
	SetText("Hint", Consequence());
}

std::string PrivacyPanel::Consequence() {
	// One sentence in three languages, divided by "#"; a change of wording has to be made in all
	// three.
	return DescFormat::GetDesc("登录即同意本隐私政策，如不同意请不要开始游戏。"
	                           "#登錄即同意本隱私政策，如不同意請不要開始遊戲。"
	                           "#By logging in you agree to this policy. Please do not play if you disagree.");
}
