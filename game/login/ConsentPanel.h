#pragma once

#include "engine/ui/Panel.h"

/// A screen that lets nobody pass who has not accepted the user agreement and the privacy policy: the two texts, and
/// the boxes that say that they were read.
class ConsentPanel : public Panel {
public:
	void InitAgreementUI();
	void InitPrivacy();

protected:
	/// The boxes and their links stand in that node.
	void BindConsent(NodeRef boxes);
	/// Shows the text that was never accepted, if there is one.
	void AskForConsent();
	/// Whether all is accepted and ticked. Otherwise the player is shown what is missing.
	bool HasConsent();
	void SetAgreeState();

private:
	void OnClickAgreeTrue();
	void OnClickAgreeRet();
	void OnClickPrivacyTrueBtn();

	NodeRef boxes;
};
