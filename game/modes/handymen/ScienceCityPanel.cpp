/*
 * Runs the main screen of the city and opens or hides its doors by how far the story has come. On
 * the first visit FirstFrame starts Welcome, whose story panel ends in a sequel that marks the
 * city as known and closes this screen. After that Frame keeps the doors, the mining and the
 * limits of the armour up to date. The state lies in the saved technology and mining records, so
 * the screen can be closed and reopened at any stage.
 */
#include "game/modes/handymen/ScienceCityPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/ArmorMiningPanel.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/handymen/armour/ArmorPanel.h"
#include "game/modes/handymen/armour/SuitPicture.h"
#include "game/modes/handymen/research/ResearchingPanel.h"
#include "game/modes/handymen/research/ScienceResearchPanel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/tasks/plots/PlotStoryPanel.h"
#include "game/tasks/plots/PlotTalkEffectPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(ScienceCityPanel)
SCREEN(ScienceCityPanel, .taps = Screen::Guided, .hidesHealth = true)

static bool IsAllHeard() {
	constexpr int Recordings = 4;
	return Technology().LookTalkPlotList.size() == Recordings;
}
static void Report(const char *what) { TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", what, "*"); }

void ScienceCityPanel::Created() {
	for (int form = 1; form <= ArmorModule::Forms; form++) ArmorModule::PartsOf(form);
	ArmorModule::ResetBaseArmor();
	ArmorModule::CorrectionData();
	// Until the opening story has been told, the player cannot leave this way.
	OnClick("Ret", [this] {
		if (Technology().IsLookOpenHlot) LoadPanel::ClosePanel(node);
	});
	OnClick("Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::科技迷城商店);
		Report("进入科技迷城商店");
	});
	OnClick("Mining", [this] { OnClickMining(); });
	OnClick("Research", [this] { OnClickResearch(); });
	OnClick("Equipment", [] { Open<ArmorPanel>(); });
	OnClick("Recruiting", [this] { OnClickRecruiting(); });
	SetArmorSuit();
	ShowDoors();
	Report("进入");
}

void ScienceCityPanel::FirstFrame() {
	if (!Technology().IsLookOpenHlot) Run(Welcome());
}

// Runs for the same plot type that Welcome hands to HintPlotPanel. The flag is set first, so the
// next visit does not start the story again.
static const PlotSequel::Of welcome(HintPlotType::科技迷城开场剧情二段, [] {
	Technology().IsLookOpenHlot = true;
	LoadPanel::ClosePanel("ScienceCityPanel");
	Open<PlotStoryPanel>();
});

Task ScienceCityPanel::Welcome() {
	constexpr int Story = 104;
	constexpr float Pause = 2; // seconds
	// The city is seen for two seconds before the story covers it.
	co_await Seconds(Pause);
	if (auto story = Open<HintPlotPanel>()) story->Init(Story, 0, HintPlotType::科技迷城开场剧情二段);
}

void ScienceCityPanel::SetArmorSuit() { Find<Image>("Equipment")->sprite = SuitPicture("MainArmor_"); }

void ScienceCityPanel::Frame() {
	constexpr float CorrectionPause = 3;
	// Checked each frame, so a door opens as soon as the last recording is heard, without anybody
	// having to report it.
	ShowDoors();
	if (GameInfoData::Me->miningSystem->IsWorking) ArmorMiningModule::UpdateMiningState();
	correctionDataTimer += Clock::RealStep();
	// The timer runs on while the armour panel is open. After more than 3 seconds there, the
	// correction is made in the first frame after it closes.
	if (correctionDataTimer <= CorrectionPause || ArmorPanel::Me) return; // trying on a small tank spills no oil
	correctionDataTimer = 0;
	ArmorModule::CorrectionData();
}

void ScienceCityPanel::ShowDoors() {
	enum { Mining = 1982, Recruit = 2085 };
	// There are two stages: once the city is known, the way out and the recruiting door show; the
	// rest, and the name on the recruiting door, wait for all four recordings.
	bool isKnown = Technology().IsLookOpenHlot, isOpen = isKnown && IsAllHeard();
	for (const char *door : {"Ret", "Recruiting"}) At(door)->Show(isKnown);
	for (const char *door : {"Research", "Shop", "Mining", "Equipment"}) At(door)->Show(isOpen);
	SetText("Recruiting/Name", Word(Recruit));
	At("Recruiting/Name")->Show(isOpen);
	// The other doors are hidden, so their marks need no update.
	if (!isOpen) return;
	At("Research/RedPoint")->Show(ScienceCityModule::HasNews());
	// Lit until the shop has been looked at on the present day.
	At("Shop/RedPoint")->Show(Technology().LookShopDay != TimeFormat::GetNowDay());
	bool isWorking = GameInfoData::Me->miningSystem->IsWorking;
	At("Mining/Hint")->Show(isWorking);
	SetText("Mining/Name", isWorking ? "" : Word(Mining));
}

void ScienceCityPanel::OnClickMining() {
	enum : int { PartsMissing = 2141 };
	if (!ArmorModule::IsComplete()) return Toast(PartsMissing);
	Open<ArmorMiningPanel>();
}

void ScienceCityPanel::OnClickResearch() {
	// Any state but Nothing, which is 0, means work is going on, so its progress is shown instead
	// of the choice of projects.
	if (Technology().State)
		Open<ResearchingPanel>();
	else
		Open<ScienceResearchPanel>();
}

void ScienceCityPanel::OnClickRecruiting() {
	// Until all recordings are heard, the same door plays them; later it leads to the scientists.
	if (!IsAllHeard())
		Open<PlotTalkEffectPanel>();
	else if (auto list = Open<HandymanListPanel>())
		list->Init(HandymanListPanel::Scientists);
}
