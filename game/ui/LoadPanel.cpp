#include "game/ui/LoadPanel.h"

#include "engine/base/Global.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetFont.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/GameLink.h"

#include <algorithm>
#include <string>

namespace {

using Names = std::initializer_list<std::string_view>;

/// Layers and main screens that live as long as the game.
constexpr Names Standing = {"UICamera",        "OccludedPanel",       "PlayerHandPanel",   "WeatherEffectPanel",
                            "GameHintPanel",   "HomePanel",           "HomeFunctionPanel", "SceneMapPanel",
                            "WorldMapPanel",   "HomeBuildPlacePanel", "MainPanel",         "DeadPanel",
                            "AudioPanel",      "GuidePanel",          "OwlAnimation",      "ADOwlAnimation",
                            "PlotPanel",       "HintPlotPanel",       "NewSceneMapPanel",  "OutMapMainPanel",
                            "OutMapDeadPanel", "OutMapFinishPanel",   "PropInfoPanel",     "VolcanicIslandMapPanel",
                            "MuseumPanel"};
constexpr Names Quiet = {"StatementPanel",    "StartUIPanel",  "MainPanel",    "SceneMapPanel",         "HomePanel",
                         "HomeFunctionPanel", "WorldMapPanel", "ThunderPanel", "VolcanicIslandMapPanel"};
constexpr Names OwnScale = {"RecommendPanel", "FixedRecommendPanel", "LoginRecommendPanel"};
constexpr Names Maps = {"WorldMapPanel",     "SceneMapPanel",    "HomePanel",
                        "HomeFunctionPanel", "NewSceneMapPanel", "VolcanicIslandMapPanel"};

/// When unused pictures were last given back, in seconds of game time.
Global<double> lastUnload;

bool Is(std::string_view name, Names names) { return std::find(names.begin(), names.end(), name) != names.end(); }

/// All that stands on the canvas. Rules also run without a screen: then there are none.
std::vector<NodeRef> Panels() {
	NodeRef canvas = LoadPanel::GetCanvasTrans();
	return canvas ? canvas->Children() : std::vector<NodeRef>();
}

/// The panel of that name, shown or not. One that is being removed no longer counts.
NodeRef Find(std::string_view name) {
	for (const NodeRef &panel : Panels())
		if (panel->name == name && !panel->Dying()) return panel;
	return {};
}

/// Until the frame ends the node is still there; under another name nobody takes it for an open panel.
void Destroy(Node &panel, const char *name) {
	panel.name = name;
	panel.Show(false);
	panel.Remove();
}

void DestroyHidden(std::string_view name) {
	for (const NodeRef &panel : Panels())
		if (panel->name == name && !panel->Shown()) Destroy(*panel, "Delete");
}

/// Beside which panel a new one goes. Without a neighbour it stays on top.
struct Placement {
	std::string_view neighbour;
	bool over = false;
};

Placement PlaceOf(std::string_view name) {
	auto active = [](std::string_view other) { return LoadPanel::PanelIsActive(other); };
	if (Is(name, {"HomeInvasionHintPanel", "DeadPanel", "GuidePanel", "StartGameRewardPanel"}))
		return {active("GuidePanel") && name != "StartGameRewardPanel" ? "GuidePanel" : "GameHintPanel"};
	if (active("DeadPanel")) {
		if (name == "MonsterCryptPanel" && active("OpenEnergyDetectionPanel")) return {"OpenEnergyDetectionPanel"};
		return {name == "LostLandExplorePanel" ? "AudioPanel" : "GameHintPanel"};
	}
	if (name == "EscapeInfoPanel" && active("StoneDropPanel")) return {"StoneDropPanel"};
	if (Is(name, Maps)) return {"PlayerHandPanel"};
	if (Is(name, {"ScreenPanel", "PausePanel", "DisplayImagePanel"})) return {"GameHintPanel"};
	if (name == "PropInfoPanel") {
		if (active("HomeInvasionHintPanel")) return {"GameHintPanel"};
		return {Find("StartGameRewardPanel") ? "StartGameRewardPanel" : "AudioPanel"};
	}
	if (Is(name, {"HomeBuildPlacePanel", "OutMapMainPanel"})) return {"MainPanel"};
	if (Is(name, {"LimitStorePanel", "LimitShopV3Panel"})) return {"ShopPanel", true};
	if (name == "PeakPVPAwaitPanel") return {"PeakPVPPanel", true};
	return {active("HomeInvasionHintPanel") ? "" : "AudioPanel"};
}

void Layer(Node &panel) {
	auto [name, over] = PlaceOf(panel.name);
	if (NodeRef neighbour = Find(name)) panel.SetOrder(neighbour->Order() + over);
}

/// What follows when an open panel was closed.
void AfterOpenPanel(std::string_view name, bool isByNode) {
	constexpr double UnloadPause = 2; // seconds
	if (Clock::Game() - *lastUnload > UnloadPause) {
		LoadPanel::UnLoadAssets();
		lastUnload = Clock::Game();
	}
	GameLink::Removed(name, isByNode);
}

} // namespace

NodeRef LoadPanel::GetCanvasTrans() { return Canvas::Node(); }

void LoadPanel::SetPanelDic(std::string_view PanelName) {
	std::string layout = "UIPanel/" + std::string(PanelName);
	if (Layouts::Exists(layout)) Layouts::Preload(layout);
}

void LoadPanel::TellNotOpen() {
	GameHintPanel::InitSuspension(DescFormat::GetDesc(
	    "这里还没有开放，过些时候再来吧#這裡還沒有開放，過些時候再來吧#Not open yet. Come back later"));
}

void LoadPanel::AddPanel(std::string_view PanelName) {
	if (!GetCanvasTrans()) return;
	GameLink::BeforeOpening();
	DestroyHidden(PanelName);
	if (!Find(PanelName)) {
		std::string layout = "UIPanel/" + std::string(PanelName);
		if (Input::Up() && !Is(PanelName, Standing) && !Layouts::Exists(layout)) return TellNotOpen();
		if (!Is(PanelName, Quiet) && AudioPanel::Me) AudioPanel::Me->SetUIOverAudio();
		// It comes alive before it stands on the canvas, and so sees only its own children then.
		NodeRef panel = Layouts::Make(layout);
		if (!panel) return;
		panel->name = PanelName;
		panel->Show(true);
		panel->MoveTo(GetCanvasTrans());
		if (!Is(PanelName, OwnScale)) panel->scale = {1, 1, 1};
		panel->Stretch();
		if (SetFont::Me) SetFont::Me->SetText(panel);
		Layer(*panel);
	}
	if (PanelName == "NewSceneMapPanel") SetMainPanel();
	GameLink::Opened(PanelName);
}

NodeRef LoadPanel::AddPanel(const std::type_info &type) {
	std::string name = ReadableName(type);
	name.erase(0, name.rfind(':') + 1);
	AddPanel(name);
	return GetPanelTrans(name);
}

void LoadPanel::ClosePanel(std::string_view PanelName) {
	std::string name(PanelName); // it may be the node's own
	DestroyHidden(name);
	if (NodeRef panel = Find(name)) {
		Destroy(*panel, "Destory");
		AfterOpenPanel(name, false);
	}
	GameLink::Closed(name, false);
	if (name == "NewSceneMapPanel") SetMainPanel();
}

void LoadPanel::ClosePanel(NodeRef panel) {
	if (!panel) return;
	std::string name = panel->name;
	if (panel->Shown()) {
		Destroy(*panel, "Delete");
		AfterOpenPanel(name, true);
	}
	GameLink::Closed(name, true);
	if (name == "NewSceneMapPanel") SetMainPanel();
}

void LoadPanel::ClearPanel() {
	for (const NodeRef &panel : GetCanvasTrans()->Children()) {
		if (Is(panel->name, Standing)) continue;
		GameLink::Cleared(panel->name);
		Destroy(*panel, "Delete");
	}
}

bool LoadPanel::PanelIsActive(std::string_view PanelName) { return bool(GetPanelTrans(PanelName)); }

bool LoadPanel::PanelIsActive(int type, std::initializer_list<std::string_view> PanelName) {
	auto active = [](std::string_view name) {
		NodeRef panel = Find(name);
		return panel && panel->Shown();
	};
	if (type == 1) return std::all_of(PanelName.begin(), PanelName.end(), active);
	return type == 2 && std::any_of(PanelName.begin(), PanelName.end(), active);
}

NodeRef LoadPanel::GetPanelTrans(std::string_view PanelName) {
	for (const NodeRef &panel : Panels())
		if (panel->name == PanelName && panel->Shown() && !panel->Dying()) return panel;
	return {};
}

bool LoadPanel::ExistenceOtherPanel(std::string_view selfName) {
	if (!GetCanvasTrans()->Visible()) return false;
	for (const NodeRef &panel : GetCanvasTrans()->Children())
		if (panel->Shown() && !panel->Dying() && panel->name != selfName && !Is(panel->name, Standing)) return true;
	return false;
}

void LoadPanel::SetMainPanel() {
	NodeRef panel = Find("MainPanel");
	if (!panel) return;
	panel->scale = GameLink::MainScreenIsCovered() ? Vec3(0, 0, 0) : Vec3(1, 1, 1);
}

void LoadPanel::UnLoadAssets() { Pictures::Trim(); }
