#include "game/ui/dialogs/ConfirmPanel.h"

#include "game/ui/GuideTarget.h"
#include "game/ui/Screen.h"

SCREEN(ConfirmPanel, .taps = Screen::Guided)

void ConfirmPanel::Created() {
	OnClick("True", &ConfirmPanel::OnClickTrueBtn);
	OnClick("False", &ConfirmPanel::OnClickFalseBtn);
	OnClick("Ret", &ConfirmPanel::OnCloseBtn);
}

void ConfirmPanel::Ask(std::string title, std::string desc, Align textAnchor, std::string trueName,
                       std::string falseName) {
	BeginFilling();
	trueBtnName = std::move(trueName);
	falseBtnName = std::move(falseName);
	SetText("Title", std::move(title));
	SetText("Desc", std::move(desc));
	Find<Text>("Desc")->align = textAnchor;
	SetText("True/Text", trueBtnName);
	SetText("False/Text", falseBtnName);
	bool two = !falseBtnName.empty();
	At("False")->Show(two);
	At("True")->SetLocalPos({two ? 120.0f : 0.0f, -116.94f});
}

void ConfirmPanel::SetHasRet(bool has) {
	hasRet = has;
	At("Ret")->Show(has);
}

bool ConfirmPanel::IsHeldUp() const { return Screen::WorldStands(node); }

void ConfirmPanel::OnClickTrueBtn() {
	if (IsHeldUp() && !IsIgnoreStop) return;
	if (Answer({EventAction, TrueCallback})) LoadPanel::ClosePanel(node);
}

void ConfirmPanel::OnClickFalseBtn() {
	if (IsHeldUp() && (hasRet || !IsIgnoreStop)) return;
	if (Answer({FalseCallback})) LoadPanel::ClosePanel(node);
}

void ConfirmPanel::OnCloseBtn() {
	if (!IsHeldUp()) LoadPanel::ClosePanel(node);
}

Vec3 ConfirmPanel::GetGuidePosition(int guideID) const {
	return GuideTarget::PositionOf(guideID == 3203 || guideID == 3205 ? At("True") : NodeRef());
}
