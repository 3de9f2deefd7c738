/*
 * Lays out a row of heads for one round and slides it left as the fight goes on. SetOrder notes
 * which record each head stands for, and Follow searches those notes to count the heads that have
 * passed. Until SetOrder has run, Follow does nothing.
 */
#include "game/fight/replay/views/OrderStrip.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

COMPONENT_NAME(OrderStrip)

static constexpr float Pitch = 70, SlidingSpeed = 300, Edge = 22;

void OrderStrip::SetOrder(const FightProgress &fight, int round) {
	content = At("Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	content->offset.x = 0;
	records.clear();
	const auto *actions = fight.RoundFightProgressDic.Find(round);
	for (int index = 0; actions && index < int(actions->size()); index++) {
		int code = (*actions)[index]->AttCode;
		const FightUnit *actor = code != 0 ? fight.GetUnitInfoByCode(code) : nullptr;
		// Records without an actor or with a fallen one get no head, so the noted indices can have
		// gaps.
		if (!actor || actor->Hp <= 0) continue;
		NodeRef head = PanelUtil::CloneObj(At("Item"), content);
		head->name = AsText(index);
		head->SetLocalPos({Pitch * (float(records.size()) + 0.5f), 0});
		head->Find<Image>("Icon")->sprite = UnitLooks::Icon(*actor);
		head->At(actor->IsPlayers() ? "Tag_2" : "Tag_1")->Show(false);
		records.push_back(index);
	}
}

void OrderStrip::Follow(int FightTimes, float speed) {
	if (!content) return;
	NodeRef viewport = At("Viewport"), pause = At("StopBtn"); // the heads reach as far as this leaves room
	float taken = pause->Shown() ? pause->Size().x + 2 * Edge : Edge;
	viewport->size.x = -Edge - taken;
	// Without the button the offset is 0; with one 60 wide, 104 is taken on its side and the
	// middle moves by -41.
	viewport->offset.x = (Edge - taken) / 2;
	// Needs ascending records, which SetOrder ensures. With heads for records 0, 2 and 3 and three
	// begun, it looks for 2 and finds one head before it, so the strip slides to -70.
	auto done = std::ranges::lower_bound(records, FightTimes - 1) - records.begin();
	content->offset.x = MoveTowards(content->offset.x, -Pitch * float(done), SlidingSpeed * speed * Clock::Step());
}
