/*
 * Shows the islands' two stores in the common store view, one for each tab. Created lets
 * PointsStoreView set itself up first, then sets its limits and opens the first tab.
 */
#include "game/modes/islands/map/IslandsPlunderExchangePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/widgets/Tabs.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderExchangePanel)

void IslandsPlunderExchangePanel::Created() {
	constexpr int Captions[] = {2855, 2856};
	PointsStoreView::Created();
	mostAtOnce = 100000; // what the islands yield comes by the hundred
	keepsCount = true;
	for (int tag : {1, 2}) {
		// Tabs count from 1 but captions from 0, so tab 2 takes Captions[1], which is 2856.
		SetText(Format("Tags/{0}/Text", tag), Word(Captions[tag - 1]));
		OnClick(Format("Tags/{0}", tag), [this, tag] { OnClickTag(tag); });
	}
	OnClickTag(1);
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "打开兑换界面", "*");
}

void IslandsPlunderExchangePanel::OnClickTag(int tag) {
	for (int other : {1, 2}) ShowAsTab(At(Format("Tags/{0}", other)), other == tag);
	ShowStore(int(tag == 1 ? ThePointsStoreType::群岛掠夺 : ThePointsStoreType::群岛商品));
	// The other store has other rows, so the old scroll position is not kept.
	ScrollTo("List", 1);
}

} // namespace IslandsPlunder
