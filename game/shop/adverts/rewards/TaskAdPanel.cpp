/*
 * Notes the id given to Init in the shared advert info, then asks for the advert and closes.
 */
#include "game/shop/adverts/rewards/TaskAdPanel.h"

#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(TaskAdPanel)
SCREEN(TaskAdPanel, .taps = Screen::Guided)

void TaskAdPanel::OnClickViewAd() {
	AdvertisementModule::Info().TaskID = ClickTaskID;
	AdvertisementHintPanel::Ask(AdvertisementType::任务攻略);
	OnClose();
}
