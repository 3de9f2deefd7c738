#include "game/ui/dialogs/ConfirmPanel.h"

#include "engine/scene/Clock.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"

SCREEN(ConfirmPanel, .taps = Screen::Guided)

/// When a question has taken the place of another one, in real seconds: an answer has asked it, or
/// a message came while the player was reading.
static Global<double> askedOn;

/// Nobody can have read a question so soon: the tap was meant for the last one.
static bool IsUnread() {
	constexpr double Quick = 0.25;
	return *askedOn > 0 && Clock::Real() - *askedOn < Quick;
}

void ConfirmPanel::Created() {
	OnClick("True", &ConfirmPanel::OnClickTrueBtn);
	OnClick("False", &ConfirmPanel::OnClickFalseBtn);
	OnClick("Ret", &ConfirmPanel::OnCloseBtn);
}

/// Again, when the message has gone that had taken its place.
void ConfirmPanel::Shown() {
	if (!trueBtnName.empty()) askedOn = Clock::Real();
}

void ConfirmPanel::Ask(std::string title, std::string desc, Align textAnchor, std::string trueName,
                       std::string falseName) {
	BeginFilling();
	if (!trueBtnName.empty() || PutAside::IsWaiting(node->name)) askedOn = Clock::Real();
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
	if (IsUnread() || (IsHeldUp() && !IsIgnoreStop)) return;
	Answer({EventAction, TrueCallback}) ? LoadPanel::ClosePanel(node) : void(askedOn = Clock::Real());
}

void ConfirmPanel::OnClickFalseBtn() {
	if (IsUnread() || (IsHeldUp() && (hasRet || !IsIgnoreStop))) return;
	Answer({FalseCallback}) ? LoadPanel::ClosePanel(node) : void(askedOn = Clock::Real());
}

void ConfirmPanel::OnCloseBtn() {
	if (!IsHeldUp()) LoadPanel::ClosePanel(node);
}

Vec3 ConfirmPanel::GetGuidePosition(int guideID) const {
	return GuideTarget::PositionOf(guideID == 3203 || guideID == 3205 ? At("True") : NodeRef());
}
