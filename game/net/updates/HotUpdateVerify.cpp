#include "game/net/updates/HotUpdateVerify.h"

#include "engine/files/Files.h"
#include "game/save/GameFilePath.h"

bool HotUpdateVerify::VerifyAssets() {
	// Nothing is downloaded yet, so there is no record, and whatever lies there came from somewhere else.
	Files::Remove(GameFilePath::GetTabPath());
	return false;
}
