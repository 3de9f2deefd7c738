/*
 * Lists the open channels, sends the map to the one that is tapped, and holds the tutorial of the
 * special waters. The map panel does the switching; this one closes and, for the special channel
 * only, goes on to ShowAround. The tutorial's steps get their places from a table of panels, and
 * its end sets the flag by which ShowAround knows that it is done.
 */
#include "game/modes/islands/map/IslandsPlunderChannelPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/map/IslandsPlunderMapPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderChannelPanel)
SCREEN(IslandsPlunderChannelPanel, .taps = Screen::Guided)

void IslandsPlunderChannelPanel::Created() {
	enum : int { Title = 2942, Here = 2943 };
	auto &state = *IslandsPlunder::Instance;
	// The map compares this with the current day before it opens the panel unasked, so opening it
	// by hand counts as well.
	state.ChannelShowDay = TimeFormat::GetNowDay();
	SetText("Title", Word(Title));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int channel : state.channelList) {
		NodeRef item = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		item->name = AsText(channel);
		std::string name = IslandsPlunderMapPanel::ChannelName(channel);
		if (channel == state.channelID) name += InRed(Format(" [{0}]", Word(Here)));
		item->Find<Text>("Text")->text = name;
		item->Find<Button>("Go")->click.Set([this, channel] { OnClickChanenl(channel); });
	}
}

// Steps that only tell something have no place. For the others a row gives the first step, the
// last step and the panel to point into: 4003 lies within 4002 to 4003 and so belongs to the map,
// whose GetGuidePosition finds the button.
static Vec3 GetIslandElimatePosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{4002, 4003, "IslandsPlunderMapPanel"},
	                  {4005, 4005, "ElimimateLineUpPanel"},
	                  {4007, 4007, "ElimimateRestraintPanel"},
	                  {4008, 4008, "ElimimateLineUpPanel"},
	                  {4009, 4009, "IslandsPlunderMapPanel"},
	                  {4011, 4011, "EliminateCallPanel"},
	                  {4012, 4012, "IslandsPlunderMapPanel"}},
	                 GuideID, OwnPlace(GuideID));
}

static const GuideRange::Of tutorial({
    .first = 3300,
    .last = 4012,
    .position = GetIslandElimatePosition,
    .finish = [](bool) { IslandsPlunder::Instance->isElimimateGuide = true; },
});

void IslandsPlunderChannelPanel::OnClickChanenl(int channel) {
	constexpr int StillAwaited = 9503;
	// While a result is awaited the channel must stay as it is. The panel stays open, so he can
	// choose again later.
	if (IslandsPlunder::Instance->AwaitsResult()) return Toast(StillAwaited);
	if (IslandsPlunderMapPanel::Me) IslandsPlunderMapPanel::Me->OnClickChanenl(channel);
	LoadPanel::ClosePanel(node);
	if (channel != IslandsPlunder::SpecialChannelID) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛三消", "切换三消频道", "*");
	ShowAround();
}

void IslandsPlunderChannelPanel::ShowAround() {
	constexpr int FirstStep = 4001;
	// The map calls this each time it offers its screens in the special waters, so it must do
	// nothing while a guide is already open.
	if (!IslandsPlunder::Instance->isElimimateGuide && !GuidePanel::Me) GuidePanel::Begin(FirstStep);
}

} // namespace IslandsPlunder
