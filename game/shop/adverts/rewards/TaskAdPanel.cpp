#include "game/shop/adverts/rewards/TaskAdPanel.h"

#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"

COMPONENT_NAME(TaskAdPanel)

void TaskAdPanel::OnClickViewAd() {
	AdvertisementModule::Info().TaskID = ClickTaskID;
	AdvertisementHintPanel::Ask(AdvertisementType::任务攻略);
	OnClose();
}
