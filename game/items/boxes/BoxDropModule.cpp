/*
 * Turns a game event into a row of box_drop, rolls that row's chance and opens the panel that
 * gives the box.
 */
#include "game/items/boxes/BoxDropModule.h"

#include "game/app/RandomUtil.h"
#include "game/items/boxes/BoxDropPanel.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/box_drop.h"

#include <iterator>

void BoxDropModule::EventHappen(GameEventType eventType) {
	// The event's number is the place in this list: 睡眠 is 6 and takes row 1001. A new event needs
	// its row at the same place.
	constexpr int rows[] = {1, 2, 3, 4, 5, 6, 1001, 2001, 3001, 3002, 3003, 4001, 4002};
	int event = int(eventType);
	if (event >= 0 && event < int(std::size(rows)) && CSV::box_drop::Find(rows[event])) ShowBoxDrop(rows[event]);
}

void BoxDropModule::ShowBoxDrop(int wayID) {
	if (GuidePanel::Me) return; // it would lie over what the hand points at
	auto *row = CSV::box_drop::Get(wayID);
	// With a rand_pos of 2500, a roll of 2499 gives a box and 2500 does not.
	if (!row || RandomUtil::Range(0, 10000) >= row->rand_pos()) return;
	if (auto panel = Open<BoxDropPanel>()) panel->Init(wayID);
}
