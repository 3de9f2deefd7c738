/*
 * Plays a reward: an image falls, icons of the drops move to their places, then the panel closes
 * and the caller is told. Init makes the icons first and starts Fall, which brings up the list
 * when the image is down. Each icon reports to EndCallBack, where the first report ends it all.
 */
#include "game/items/rewards/RewardAnimation.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/effects/IconMove.h"
#include "game/ui/widgets/PanelUtil.h"

Global<Ref<AnimationEffect::RewardAnimation>> AnimationEffect::RewardAnimation::Me;

using namespace AnimationEffect;
COMPONENT_NAMED(RewardAnimation, "RewardAnimation")

static constexpr Vec3 FallTarget{0, -150};
static constexpr float FallTime = 0.5f; ///< seconds

void RewardAnimation::Init(const std::vector<std::string> &dropData, std::function<void()> callBack) {
	AnimationEndCallBack = std::move(callBack);
	InitDropList(dropData);
	Run(Fall());
}

void RewardAnimation::InitDropList(const std::vector<std::string> &drops) {
	for (const std::string &text : drops) {
		auto drop = DropModule::ReadDrop(text);
		// Text that cannot be read is skipped before it is counted, so the names run from "0"
		// without gaps, as AddDropItemCS needs to find them.
		if (!drop) continue;
		NodeRef icon = PanelUtil::CloneObj(At("DropList/Item"), At("DropList"));
		icon->scale = {0.5f, 0.5f, 0.5f};
		icon->SetLocalPos({0, -200});
		icon->name = AsText(icons++);
		icon->Find<Image>("")->sprite = LoadSprite::GetMaterialSprite(drop->Type, drop->ID, -1);
	}
}

Task RewardAnimation::Fall() {
	NodeRef falling = At("Image");
	// The speed follows from the distance: from a height of 350 straight down to -150 it is 500 /
	// 0.5, or 1000 a second.
	const float speed = Distance(falling->LocalPos(), FallTarget) / FallTime;
	do {
		co_await NextFrame();
		falling->SetLocalPos({0, falling->LocalPos().y - speed * Clock::Step()});
	} while (falling->LocalPos().y > FallTarget.y);
	AddDropItemCS();
	co_await NextFrame();
	falling->Show(false);
}

void RewardAnimation::AddDropItemCS() {
	NodeRef list = At("DropList");
	list->Show(true);
	// Without icons nobody would report the end, and the panel would stay open.
	if (icons == 0) EndCallBack();
	// Rows of three, the first one in the middle of the screen.
	const float left = 100 - 100 * float(std::min(icons, 3));
	// Two icons stand at x -100 and 100, three at -200, 0 and 200. Icon 4 is in column 1 of the
	// second row, at x 0 and y 0.
	for (int i = 0; i < icons; i++) {
		Vec3 place{left + 200 * float(i % 3), 100 - 100 * float(i / 3), 1};
		// The panel may be gone when an icon arrives, so the callback holds a Ref and tests it.
		list->At(AsText(i))->Add<IconMove>()->Init(place, [self = Ref<RewardAnimation>(this)] {
			if (self) self->EndCallBack();
		});
	}
}

void RewardAnimation::EndCallBack() {
	// Lets only the first call through, so the caller's function runs at most once, and after the
	// panel was told to close.
	if (std::exchange(ended, true)) return;
	LoadPanel::ClosePanel(node);
	if (AnimationEndCallBack) AnimationEndCallBack();
}
