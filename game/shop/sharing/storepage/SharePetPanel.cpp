/*
 * Leads on to SharePanel while this week's reward is due, otherwise straight to the thanks in
 * ShareRewardPanel, and closes itself either way.
 */
#include "game/shop/sharing/storepage/SharePetPanel.h"

#include "game/shop/sharing/storepage/SharePanel.h"
#include "game/shop/sharing/storepage/ShareRewardPanel.h"
#include "game/shop/sharing/storepage/StorePage.h"

COMPONENT_NAME(SharePetPanel)

void SharePetPanel::Created() {
	OnClick("Button", &SharePetPanel::OnClickTrue);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void SharePetPanel::OnClickTrue() {
	if (StorePage::IsRewardDue())
		Open<SharePanel>();
	else
		Open<ShareRewardPanel>();
	LoadPanel::ClosePanel(node);
}
