#include "game/ui/LoadPanel.h"

#include "engine/base/Global.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/SetFont.h"
#include "game/save/GameEnd.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/GameLink.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"

#include <algorithm>
#include <string>

namespace {

/// When unused pictures were last given back, in seconds of game time.
Global<double> lastUnload;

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

bool IsHeld(std::string_view name) {
	auto *isHeld = Screen::For(name).isHeld;
	return isHeld && isHeld();
}

/// Added to the name of a dialog that waits for the end of another one of its kind.
constexpr std::string_view Aside = " (aside)";

std::string Says(const Node &panel) {
	std::string all;
	for (const auto &text : panel.All<Text>()) all += text->text + "\n";
	return all;
}

/// The last one that waits, if there is any. Nobody has to read the same twice: others that say so are dropped.
NodeRef LastAside(const std::string &name, const std::string &said) {
	NodeRef last;
	for (const NodeRef &panel : Panels()) {
		if (panel->Dying() || panel->name != name + std::string(Aside)) continue;
		if (Says(*panel) == said)
			Destroy(*panel, "Delete");
		else
			last = panel;
	}
	return last;
}

void SetAside(Node &panel) {
	LastAside(panel.name, Says(panel)); // a message that comes again and again is kept once
	panel.Show(false);
	panel.name += Aside;
}

/// Questions of a game that has ended are nobody's.
const GameEnd forgetAside([] {
	if (!LoadPanel::GetCanvasTrans()) return;
	for (const NodeRef &panel : Panels())
		if (panel->name.ends_with(Aside)) Destroy(*panel, "Delete");
});

/// Beside which panel a new one goes. Without a neighbour it stays on top.
struct Placement {
	std::string_view neighbour;
	bool over = false;
};

Placement PlaceOf(std::string_view name) {
	auto active = [](std::string_view other) { return LoadPanel::PanelIsActive(other); };
	const Screen &screen = Screen::For(name);
	for (const Screen::Place &place : screen.places)
		if (active(place.whileOpen) && active(place.under)) return {place.under};
	if (active("DeadPanel")) return {"GameHintPanel"};
	if (!screen.over.empty()) return {screen.over, true};
	if (!screen.under.empty()) return {screen.under};
	return {active("HomeInvasionHintPanel") ? "" : "AudioPanel"};
}

void Layer(Node &panel) {
	auto [name, over] = PlaceOf(panel.name);
	NodeRef neighbour = Find(name);
	if (neighbour) panel.SetOrder(neighbour->Order() + over - (panel.Order() < neighbour->Order()));
}

/// What keeps fingers away while a request is under way.
std::vector<NodeRef> Covers() {
	std::vector<NodeRef> covers;
	for (const char *name : {"LoadingPanel", "LoadingPanel_2"})
		if (NodeRef cover = Find(name)) covers.push_back(cover);
	return covers;
}

/// What follows when an open panel was closed.
void AfterOpenPanel(std::string_view name) {
	constexpr double UnloadPause = 2; // seconds
	if (Clock::Game() - *lastUnload > UnloadPause) {
		LoadPanel::UnLoadAssets();
		lastUnload = Clock::Game();
	}
	GameLink::Removed(name);
	Uncovered::Tell();
}

void BringBack(const std::string &name, const std::string &said) {
	NodeRef panel = LastAside(name, said);
	if (!panel) return;
	panel->name = name;
	panel->Show(true);
	Layer(*panel);
}

} // namespace

NodeRef LoadPanel::GetCanvasTrans() { return Canvas::Node(); }

void LoadPanel::SetPanelDic(std::string_view PanelName) {
	std::string layout = "UIPanel/" + std::string(PanelName);
	if (Layouts::Exists(layout)) Layouts::Preload(layout);
}

void LoadPanel::AddPanel(std::string_view PanelName) {
	if (!GetCanvasTrans()) return;
	GameLink::BeforeOpening();
	DestroyHidden(PanelName);
	const Screen &screen = Screen::For(PanelName);
	if (NodeRef open = Find(PanelName); open && open->Shown() && PutAside::IsNeeded(PanelName)) SetAside(*open);
	if (NodeRef open = Find(PanelName)) {
		if (IsHeld(PanelName)) Layer(*open); // it keeps fingers away, also from what was opened since
	} else {
		std::string layout = "UIPanel/" + std::string(PanelName);
		if (!screen.isQuiet && AudioPanel::Me) AudioPanel::Me->SetUIOverAudio();
		// It comes alive before it stands on the canvas, and so sees only its own children then.
		auto before = Covers();
		NodeRef panel = Layouts::Make(layout);
		if (!panel) return;
		panel->name = PanelName;
		panel->Show(true);
		panel->MoveTo(GetCanvasTrans());
		if (!screen.isOffer) panel->scale = {1, 1, 1};
		panel->Stretch();
		if (SetFont::Me) SetFont::Me->SetText(panel);
		Layer(*panel);
		// Who waits for what it has asked as it came alive sees that, and not an empty screen.
		for (const NodeRef &cover : Covers())
			if (std::ranges::count(before, cover) == 0) Layer(*cover);
		Screen::Opened(panel);
	}
	if (screen.hidesMainScreen) SetMainPanel();
}

NodeRef LoadPanel::AddPanel(const std::type_info &type) {
	std::string name = Screen::NameOf(type);
	AddPanel(name);
	return GetPanelTrans(name);
}

void LoadPanel::ClosePanel(std::string_view PanelName) {
	std::string name(PanelName); // it may be the node's own
	if (IsHeld(name)) return;
	DestroyHidden(name);
	DestroyHidden(name + std::string(Aside));
	if (NodeRef panel = Find(name)) {
		Destroy(*panel, "Destory");
		AfterOpenPanel(name);
	}
	GameLink::Closed(false);
	if (Screen::For(name).hidesMainScreen) SetMainPanel();
}

void LoadPanel::ClosePanel(NodeRef panel) {
	if (!panel || IsHeld(panel->name)) return;
	if (panel->name.ends_with(Aside)) return Destroy(*panel, "Delete"); // its reason is over before it has come back
	std::string name = panel->name;
	if (panel->Shown()) {
		std::string said = PutAside::IsWaiting(name) ? Says(*panel) : "";
		Destroy(*panel, "Delete");
		AfterOpenPanel(name);
		BringBack(name, said);
	}
	GameLink::Closed(true);
	if (Screen::For(name).hidesMainScreen) SetMainPanel();
}

bool PutAside::IsWaiting(std::string_view panel) { return bool(Find(std::string(panel) + std::string(Aside))); }

void LoadPanel::ClearPanel() {
	bool hadMusic = false;
	for (const NodeRef &panel : GetCanvasTrans()->Children()) {
		const Screen &screen = Screen::For(panel->name);
		if (screen.stays || IsHeld(panel->name)) continue;
		hadMusic |= screen.hasMusic;
		Destroy(*panel, "Delete");
	}
	GameLink::EndMusic(hadMusic);
}

void LoadPanel::CloseAll(bool Screen::*kind, std::string_view but) {
	for (const NodeRef &panel : Panels())
		if (panel->name != but && Screen::For(panel->name).*kind) ClosePanel(std::string_view(panel->name));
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
		if (panel->Shown() && !panel->Dying() && panel->name != selfName && !Screen::For(panel->name).stays)
			return true;
	return false;
}

void LoadPanel::SetMainPanel() {
	NodeRef panel = Find("MainPanel");
	if (!panel) return;
	panel->scale = GameLink::MainScreenIsCovered() ? Vec3(0, 0, 0) : Vec3(1, 1, 1);
}

void LoadPanel::UnLoadAssets() { Pictures::Trim(); }
