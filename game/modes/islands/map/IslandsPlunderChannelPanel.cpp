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
#include "game/world/guide/GuidePanel.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderChannelPanel)
SCREEN(IslandsPlunderChannelPanel, .taps = Screen::Guided)

void IslandsPlunderChannelPanel::Created() {
	enum : int { Title = 2942, Here = 2943 };
	auto &state = *IslandsPlunder::Instance;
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

void IslandsPlunderChannelPanel::OnClickChanenl(int channel) {
	constexpr int FirstStep = 4001;
	if (IslandsPlunderMapPanel::Me) IslandsPlunderMapPanel::Me->OnClickChanenl(channel);
	LoadPanel::ClosePanel(node);
	if (channel != IslandsPlunder::SpecialChannelID) return;
	TalkingDataMoudle::GameMonitorByKeyValuePair("群岛三消", "切换三消频道", "*");
	if (!IslandsPlunder::Instance->isElimimateGuide) GuidePanel::Begin(FirstStep);
}

} // namespace IslandsPlunder
