/*
 * Puts a loaded museum in order: each placed thing learns its kind, presets 0 and 1 are unlocked,
 * and received team rewards join the account's list without duplicates.
 */
#include "game/modes/museum/Museum.h"

#include "game/app/Util.h"
#include "game/save/FileSaveData.h"

namespace Museum {

static const Museum::Key key("Museum");

void Museum::Loaded() {
	for (PlaceType type : placeTypes)
		for (auto &thing : Placed(type)) thing->type = type;
	for (int index : {0, 1})
		if (!Util::ArrayContain(unlockPreset, index)) unlockPreset.push_back(index);
	auto &ofAccount = FileSaveData::Me->GSystem.receivedTeamRewardList;
	for (int64_t time : receivedTeamRewardList)
		if (!Util::ArrayContain(ofAccount, time)) ofAccount.push_back(time);
}

}
