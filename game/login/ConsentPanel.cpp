/*
 * Leads the player through two texts, first the agreement and then the policy, and keeps the
 * outcome in the system data. The IsLook flags record that a text was accepted, the IsChoose flags
 * that its box is ticked, and HasConsent wants both kinds. The click handlers change and save the
 * flags but do not redraw the boxes: that is left to SetAgreeState, which needs the node that
 * BindConsent stored.
 */
#include "game/login/ConsentPanel.h"

#include "engine/ui/Scroll.h"
#include "game/app/text/TextAsset.h"
#include "game/host/Stores.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/login/title/PrivacyPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

namespace {

enum { Agreement = 675, Agree = 676, Privacy = 1295, Refuse = 1388, TickPrivacy = 5044, TickAgreement = 5045 };

void ShowDocument(NodeRef dialog, int title, const char *text) {
	dialog->Show(true);
	dialog->Find<Text>("Title")->text = Word(title);
	dialog->Find<Text>("True/Text")->text = Word(Agree);
	dialog->Find<Text>("False/Text")->text = Word(Refuse);
	dialog->Find<Text>("Scroll View/Viewport/Content/0")->text = TextAsset::Load(text);
	dialog->Find<Scroll>("Scroll View")->SetPosition({0, 1});
}

/// Whoever declines a text no longer counts as having agreed to it.
void Decline(bool &consent) {
	consent = false;
	FileSaveData::SaveFile();
}

} // namespace

void ConsentPanel::BindConsent(NodeRef boxesIn) {
	boxes = boxesIn;
	boxes->Find<Button>("AgreeTrueBtn")->click.Add([this] { OnClickAgreeTrue(); });
	boxes->Find<Button>("AgreeInfoBtn")->click.Add([this] { InitAgreementUI(); });
	boxes->Find<Button>("PrivacyTrueBtn")->click.Add([this] { OnClickPrivacyTrueBtn(); });
	boxes->Find<Button>("PrivacyInfoBtn")->click.Add([this] { InitPrivacy(); });
	// The dialog's button and the box share one handler, which tells them apart by whether the
	// text is shown.
	OnClick("AgreementUI/True", &ConsentPanel::OnClickAgreeTrue);
	OnClick("AgreementUI/False", [this] {
		Decline(System().IsChooseUserProtocol);
		OnClickAgreeRet();
	});
	OnClick("AgreementUI/Ret", &ConsentPanel::OnClickAgreeRet);
	OnClick("PrivacyUI/True", &ConsentPanel::OnClickPrivacyTrueBtn);
	OnClick("PrivacyUI/False", [this] {
		Decline(System().IsChoosePrivacy);
		At("PrivacyUI")->Show(false);
	});
	OnClick("PrivacyUI/Ret", [this] { At("PrivacyUI")->Show(false); });
}

void ConsentPanel::AskForConsent() {
	GameSystem &system = System();
	// With IsLookPrivacy set here, OnClickAgreeRet does not open the policy by itself. Both ticks
	// are cleared along with it, so HasConsent holds the player back until they are set again.
	if (!Stores::Is({"IOS"}) && !system.IsLookPrivacy) {
		system.IsLookPrivacy = true;
		system.IsChooseUserProtocol = system.IsChoosePrivacy = false;
	}
	if (system.IsLookAgree && system.IsLookAdAgree) return OnClickAgreeRet();
	system.IsChooseUserProtocol = false;
	InitAgreementUI();
}

bool ConsentPanel::HasConsent() {
	const GameSystem &system = System();
	// Ticks are checked before texts, and only the first thing missing is shown, so a player may
	// need several attempts to learn of everything.
	if (!system.IsChoosePrivacy)
		Toast(TickPrivacy);
	else if (!system.IsChooseUserProtocol)
		Toast(TickAgreement);
	else if (!system.IsLookAgree || !system.IsLookAdAgree)
		InitAgreementUI();
	else if (!system.IsLookPrivacy)
		InitPrivacy();
	else
		return true;
	return false;
}

void ConsentPanel::SetAgreeState() {
	boxes->At("AgreeTrueBtn/Image")->Show(System().IsChooseUserProtocol);
	boxes->At("PrivacyTrueBtn/Image")->Show(System().IsChoosePrivacy);
}

void ConsentPanel::InitAgreementUI() { ShowDocument(At("AgreementUI"), Agreement, "UserHint_"); }

void ConsentPanel::InitPrivacy() {
	ShowDocument(At("PrivacyUI"), Privacy, "Commom_");
	SetText("PrivacyUI/Hint", PrivacyPanel::Consequence());
}

/// Accepts the text that is shown; without one, ticks the box.
void ConsentPanel::OnClickAgreeTrue() {
	GameSystem &system = System();
	// Read first, since OnClickAgreeRet hides the text. Accepting the text leaves the tick as it
	// was, while ticking the box also marks the text as accepted.
	bool isTextShown = At("AgreementUI")->Shown();
	if (!isTextShown) system.IsChooseUserProtocol = true;
	system.IsLookAgree = system.IsLookAdAgree = true;
	FileSaveData::SaveFile();
	if (isTextShown) OnClickAgreeRet();
}

/// The policy follows the agreement, unless it was accepted before.
void ConsentPanel::OnClickAgreeRet() {
	At("AgreementUI")->Show(false);
	System().IsLookPrivacy ? At("PrivacyUI")->Show(false) : InitPrivacy();
}

void ConsentPanel::OnClickPrivacyTrueBtn() {
	GameSystem &system = System();
	// Has to be tested before the next line hides the text. A click on a ticked box leaves it
	// ticked; Decline is what clears it.
	if (!At("PrivacyUI")->Shown()) system.IsChoosePrivacy = true;
	At("PrivacyUI")->Show(false);
	// The old value comes back from the exchange, so the permission is requested on the first
	// acceptance only, and after the flag is saved.
	bool isFirst = !std::exchange(system.IsLookPrivacy, true);
	FileSaveData::SaveFile();
	if (isFirst) AndroidLoginState::requestPermission();
}
