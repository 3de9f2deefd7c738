/*
 * Fills the window with the rewards once, in Init, and from then on only counts down. Init also
 * notes the time from which Frame measures, so it has to run before the first Frame; with a start
 * of 0 the window could close at once.
 */
#include "game/shop/mall/limited/LimitChestRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/FileSaveData.h"
#include "game/save/Records.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(LimitChestRewardPanel)

namespace {
enum { UntilItCloses = 3159 };
constexpr double CloseTime = 10;
} // namespace

void LimitChestRewardPanel::Init(const Records<PropInfo> &propInfos, int Multiple) {
	IntoTime = Clock::Real();
	// A factor of 1 hides the whole line, though its pictures are still set.
	At("Multiple")->Show(Multiple != 1);
	int language = FileSaveData::Me->GSystem.language;
	Put(node, "Multiple/T1", LoadSprite::GetLimitShop_NewPic(Format("Title1_{0}", language)));
	Put(node, "Multiple/Num", LoadSprite::GetLimitShop_NewPic(Multiple));
	Put(node, "Multiple/T2", LoadSprite::GetLimitShop_NewPic(Format("Title2_{0}", language)));
	Find<RewardList>("List")->Show(propInfos);
}

void LimitChestRewardPanel::Frame() {
	// Opened at second 100, the panel has 6.6 seconds left at 103.4 and shows 6. It shows 0 during
	// the last second and closes after that.
	double left = IntoTime + CloseTime - Clock::Real();
	if (left < 0) return LoadPanel::ClosePanel(node);
	SetText("Close", AsText(int(left)) + Word(UntilItCloses));
}

void LimitChestRewardPanel::Click(const PointerEvent &) { LoadPanel::ClosePanel(node); }
