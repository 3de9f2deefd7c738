/*
 * Fills the panel for one scene and leads the hero there. Init stores the scene's number, which
 * the button and the help signs read later, and writes the texts. PassCondtionString makes one
 * line for each marking event and judges it by the player's progress; ShowConditions spreads these
 * lines over four fixed rows. What the main button does depends on whether OpenMap exists and on
 * whether the scene is where the hero starts from.
 */
#include "game/world/worldmap/SceneInfoPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/Costs.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/Hero.h"
#include "game/world/MapJumpModule.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/worldmap/travel/Journey.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"

#include <algorithm>

using namespace WorldRecords;

COMPONENT_NAME(SceneInfoPanel)
SCREEN(SceneInfoPanel, .taps = Screen::Guided, .parts = {{"Button", Screen::Free}, {"PassCondition", Screen::Free}})

namespace {

enum : int { ToPass = 165 }; // texts
constexpr int Lines = 4;

std::string PathOf(int line) { return "PassCondition/Info/" + AsText(line + 1); }

/// Empty where the list has none.
std::string TextAt(CSV::Texts texts, int index) {
	// The lists of texts may be shorter than the list of events, and "0" stands for no text; both
	// give an empty string.
	return index < texts.size() && texts[index] != "0" ? DescFormat::GetDesc(texts[index]) : "";
}

} // namespace

void SceneInfoPanel::Created() {
	Hero::SetPlayerState(PlayerState::SceneInfo);
	OnClick("Button", &SceneInfoPanel::OnClickBtn);
	OnClick("Ret", &SceneInfoPanel::OnClickRet);
	for (const char *button : {"Guild_42", "Guild_43"}) OnClick(button, [] {}); // a tap leads the tutorial on
	At("Guild_43")->Show(bool(GuidePanel::Me));
	for (int line = 0; line < Lines; line++) OnClick(PathOf(line) + "/Help", &SceneInfoPanel::OnClickHelp);
}

void SceneInfoPanel::Init(int SceneID) {
	auto *scene = CSV::instance_def::Get(SceneID);
	// Without a row for the scene there is nothing to show, so the panel closes itself before
	// anything is filled in.
	if (!scene) return LoadPanel::ClosePanel(node);
	DestinationSceneID = SceneID;
	std::string desc = DescFormat::GetDesc(scene->instance_desc());
	if (scene->drop_desc() != "0") desc += "\n" + Word(Words::MayYield) + DescFormat::GetDesc(scene->drop_desc());
	SetText("Title", DescFormat::GetDesc(scene->instance_name()));
	SetText("Desc", desc);
	Find<Image>("Image")->sprite = LoadSprite::GetMapView(scene->instance_resource());
	SetText("Distation/Desc", Journey::DistanceText(SceneID));
	ShowConditions(*scene);
	// OpenMap takes precedence: while it exists the button only confirms, even if the hero is
	// already at the scene.
	SetText("Button/Text", Word(OpenMap::Me ? Words::Confirm : Journey::IsAt(SceneID) ? Words::Enter : Words::GoThere));
}

void SceneInfoPanel::ShowConditions(const CSV::instance_def &scene) {
	At("PassCondition")->Show(!HeroMoveState::IsHome(scene.id()));
	At("PassCondition/Info")->Show(HasMarks(scene));
	SetText("PassCondition/Title", Word(ToPass));
	std::vector<std::string> lines = PassCondtionString(scene);
	// A scene without marks yields exactly one line, which goes here while the rows are hidden.
	// With marks this stays empty and the rows speak.
	SetText("PassCondition/Null", HasMarks(scene) ? "" : lines[0]);
	// Rows are both filled and cleared: with three lines, row 4 is hidden and emptied. A fifth
	// line would have no row.
	for (int line = 0; line < Lines; line++) {
		bool isFilled = line < int(lines.size());
		At(PathOf(line))->Show(isFilled);
		SetText(PathOf(line), isFilled ? lines[line] : "");
		At(PathOf(line) + "/Help")->Show(isFilled && !TextAt(scene.mark_event_desc2(), line).empty());
	}
}

bool SceneInfoPanel::HasMarks(const CSV::instance_def &scene) {
	// A list that begins with 0 counts as empty.
	return !scene.mark_event().empty() && scene.mark_event()[0] != 0;
}

/// Once is enough, unless a task of the scene asks for more.
static bool IsMet(int scene, int event) {
	constexpr int PassesOfAnEvent = 200; // a task type
	if (!Has(Progress().PassEventID, event)) return false;
	auto *tasks = Progress().SceneTaskDic.Find(AsText(scene));
	// An event that was passed still counts as open while a task of this scene, of that type and
	// for the same event, is not done. Tasks without a row are ignored, and a scene without tasks
	// needs just the one pass.
	return !tasks || std::ranges::none_of(*tasks, [=](const auto &task) {
		auto *row = task->Row();
		return row && row->task_type() == PassesOfAnEvent && row->type_para1() == event &&
		       task->TaskState < MainTaskInfo::Done;
	});
}

std::vector<std::string> SceneInfoPanel::PassCondtionString(const CSV::instance_def &scene) {
	constexpr int Numbered = 4002; // a text
	if (!HasMarks(scene)) return {TextAt(scene.mark_event_desc(), 0)};
	std::vector<std::string> lines;
	for (int i = 0; i < scene.mark_event().size(); i++) {
		std::string line = Format(Word(Numbered), i + 1, TextAt(scene.mark_event_desc(), i));
		lines.push_back(IsMet(scene.id(), scene.mark_event()[i]) ? line + Word(Words::IsMet)
		                                                         : InRed(line + Word(Words::IsNotMet)));
	}
	return lines;
}

void SceneInfoPanel::OnClickBtn() {
	// On the world map the answer does not count: asking only leads the tutorial on.
	bool isAllowed = ListenMouseClick::GetButtonIsCanClick();
	if (OpenMap::Me && !isAllowed) return;
	LoadPanel::ClosePanel(node);
	// With OpenMap the button does no more than close the panel. Otherwise the hero enters at once
	// if this is his starting place, or sets out for it.
	if (OpenMap::Me) return;
	if (DestinationSceneID == Whereabouts().StartPlaceID)
		MapJumpModule::MapJump(DestinationSceneID, true);
	else
		Hero::SetMoveDestination(DestinationSceneID);
}

void SceneInfoPanel::OnClickRet() {
	LoadPanel::ClosePanel(node);
	// Undoes the state that Created set.
	Hero::SetPlayerState(PlayerState::None);
}

void SceneInfoPanel::OnClickHelp(NodeRef button) {
	auto *scene = CSV::instance_def::Get(DestinationSceneID);
	if (!scene) return;
	// The sign's parent is the row, whose name is its number: row "3" leads to text 2.
	if (auto help = Open<ShowHintInfoPanel>())
		help->Init(Word(Words::Note), TextAt(scene->mark_event_desc2(), ToInt(button->Parent()->name) - 1), false);
}
