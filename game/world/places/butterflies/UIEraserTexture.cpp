/*
 * Ties the eraser to the saved butterfly picture and charges keys for clearing it. MayErase() lets
 * the player rub freely up to a stored limit; beyond that, one key raises the limit by a random
 * amount from riddle row 1.
 */
#include "game/world/places/butterflies/UIEraserTexture.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/items/BackpackModule.h"
#include "game/items/costs/Costs.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/riddle_def.h"

COMPONENT_NAME(UIEraserTexture)

PictureEraser::Record UIEraserTexture::GetRecord() {
	auto &progress = *PlayerData::Me->explorationSchedule;
	return {progress.IsShowButterfly, progress.ButterflyShowPara, progress.InitialPara, progress.ButterflyShowPoint};
}

bool UIEraserTexture::MayErase(float share) {
	std::string &allowed = PlayerData::Me->explorationSchedule->MaxButterflyShowPara; // in percent
	// The share is a fraction, the limit a percentage: with a limit of 25, 0.2 passes freely and
	// 0.3 needs a key.
	if (share < ToFloat(allowed) * 0.01f) return true;
	const CSV::riddle_def *riddle = CSV::riddle_def::Get(1);
	if (!riddle) return false;
	int type = riddle->riddle_key_type(), id = riddle->riddle_key_id();
	if (BackpackModule::GetPropNum(type, id) < 1) {
		// Keeps the toast from coming back at every refused stroke.
		if (Clock::Game() - ShowHintTime > 0.5) {
			ShowHintTime = Clock::Game();
			Toast(Costs::NotEnough);
		}
		return false;
	}
	allowed =
	    AsText(RandomUtil::Range(riddle->riddle_key_value_min(), riddle->riddle_key_value_max()) + ToFloat(allowed));
	BackpackModule::DeleteProp(type, id, 1);
	return true;
}

void UIEraserTexture::Finished() { TaskbarModule::UpdateTaskbarState_Type100_120(100); }
