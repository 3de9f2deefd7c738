/*
 * Lists the scenes of a chapter up to the first one not yet passed, and sends the hero to the one
 * that is tapped. Created prepares the panel and Init fills it, measuring the frame by the entries
 * it made. A hint closes the list when more scenes wait behind the last. The buttons lead to the
 * journey, the scene's details or its tasks.
 */
#include "game/world/worldmap/ChapterSceneListPanel.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/tasks/SceneTaskPanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "game/world/worldmap/travel/Journey.h"
#include "tables/instance_chapter_def.h"
#include "tables/instance_def.h"

#include <algorithm>

using namespace WorldRecords;

COMPONENT_NAME(ChapterSceneListPanel)
SCREEN(ChapterSceneListPanel, .taps = Screen::Guided)

namespace {

enum : int { IsCleared = 172, ExploreFirst = 573, PassFirst = 574 }; // texts

std::vector<const CSV::instance_def *> ScenesOf(int chapter) {
	std::vector<const CSV::instance_def *> scenes;
	// The order of the table is kept, and Init relies on it: the entry before a scene is the one
	// that unlocks it.
	for (auto &scene : CSV::instance_def::ms_table)
		if (scene.chapter() == chapter && EventDispCondition::SceneIsDisp(scene)) scenes.push_back(&scene);
	return scenes;
}

/// Most scenes only show once the one before them is passed.
bool HasHiddenScene(int chapter) {
	return std::ranges::any_of(CSV::instance_def::ms_table, [=](auto &scene) {
		return scene.chapter() == chapter && !EventDispCondition::SceneIsDisp(scene);
	});
}

void ShowProgress(Node &item, int scene) {
	// A scene without a record of tasks shows neither bar nor mark.
	auto *tasks = Progress().SceneTaskDic.Find(AsText(scene));
	for (const char *part : {"Slider", "PassCondition"}) item.At(part)->Show(tasks);
	item.At("Help")->Show(tasks && !tasks->empty());
	// An empty list must stop here, as the share below divides by its size.
	if (!tasks || tasks->empty()) return;
	// One task done of three fills a third of the bar and reads 33%.
	float share = float(SceneTasks::CountDone(*tasks)) / float(tasks->size());
	item.Find<Image>("Slider/Image")->fill.amount = share;
	item.Find<Text>("Slider/Text")->text = Fixed(share * 100, 0) + "%";
}

} // namespace

void ChapterSceneListPanel::Created() {
	Hero::SetPlayerState(PlayerState::ChapterSceneList);
	content = At("SceneList/Viewport/Content");
	OnClick("Ret", [this] {
		LoadPanel::ClosePanel(node);
		Hero::SetPlayerState(PlayerState::None);
	});
}

void ChapterSceneListPanel::Init(int ClickChapter) {
	constexpr float FrameEdges = 68, EntryHeight = 148, HintHeight = 86;
	constexpr int InSight = 3; // entries that are seen without scrolling
	if (auto *chapter = CSV::instance_chapter_def::Get(ClickChapter))
		SetText("Title", DescFormat::GetDesc(chapter->chapter_name()));
	// Entries of an earlier call have to go first, or the chapters would pile up.
	Util::RemoveChildren(content);
	auto scenes = ScenesOf(ClickChapter);
	int here = 0;
	size_t listed = 0;
	// The first scene is listed in any case, each further one only if the one before it is passed.
	// With two passed of five, three are listed.
	while (listed < scenes.size() && (listed == 0 || IsPassed(scenes[listed - 1]->id()))) {
		if (Journey::IsAt(scenes[listed]->id())) here = int(listed);
		CloneItem(*scenes[listed++]);
	}
	bool hasMore = listed < scenes.size() || HasHiddenScene(ClickChapter);
	float height = EntryHeight * float(listed);
	// The hint names the last entry as the one to pass first, so it makes no sense once that one
	// is passed.
	if (listed > 0 && hasMore && !IsPassed(scenes[listed - 1]->id())) {
		CloneHintItem(*scenes[listed - 1]);
		height += HintHeight;
	}
	// Three entries and a hint make 530 and still fit. Four entries make 592 and are cut to 522.4,
	// which leaves half an entry in view as a sign that the list goes on.
	if (height > EntryHeight * InSight + HintHeight) height = EntryHeight * (InSight + 0.53f); // between two lines
	At("SceneList")->Parent()->size.y = FrameEdges + height;
	// Position 1 stands for the first entry: index 3 among five children gives 0.25. An index of 3
	// or more also means at least four children, so the divisor is not 0.
	if (here >= InSight) Run(ScrollTo(1 - float(here) / float(content->Count() - 1)));
}

/// When the list knows its length.
Task ChapterSceneListPanel::ScrollTo(float position) {
	co_await Frames(2);
	Find<Scroll>("SceneList")->SetPosition({0, position});
}

void ChapterSceneListPanel::CloneItem(const CSV::instance_def &scene) {
	int id = scene.id();
	NodeRef item = Util::CloneObj(At("SceneItem"), content);
	item->name = AsText(id);
	auto write = [&](const char *path, std::string text) { item->Find<Text>(path)->text = std::move(text); };
	item->Find<Image>("Icon")->sprite = LoadSprite::GetSmallMap(scene.instance_resource());
	write("Icon/Text", Journey::DistanceText(id));
	write("Name", DescFormat::GetDesc(scene.instance_name()));
	write("Desc", DescFormat::GetDesc(scene.instance_desc()));
	write("DropDesc", Word(Words::MayYield) + DescFormat::GetDesc(scene.drop_desc()));
	write("PassCondition", Word(IsCleared));
	write("Image/Text", Word(Journey::IsAt(id) ? Words::Enter : Words::GoThere));
	ShowProgress(*item, id);
	// The id is captured by value, since the row reference and this call are gone when a button is
	// tapped.
	item->Find<Button>("Image")->click.Set([this, id] { OnClickGo(id); });
	item->Find<Button>("Icon")->click.Set([this, id] { OnClickIcon(id); });
	item->Find<Button>("Help")->click.Set([id] {
		if (auto tasks = Open<SceneTaskPanel>()) tasks->Init(id);
	});
}

void ChapterSceneListPanel::CloneHintItem(const CSV::instance_def &scene) {
	NodeRef item = Util::CloneObj(At("SceneHintItem"), content);
	item->name = AsText(scene.id());
	item->Find<Text>("Desc")->text = Format(Word(PassFirst), DescFormat::GetDesc(scene.instance_name()));
	item->Find<Button>("")->click.Set([] { Toast(ExploreFirst); });
}

void ChapterSceneListPanel::OnClickGo(int scene) {
	LoadPanel::ClosePanel(node);
	Journey::GoTo(scene);
}

void ChapterSceneListPanel::OnClickIcon(int scene) {
	// For the place that is the StartPlaceID the details are skipped and the icon acts like the
	// button for going.
	if (scene == Whereabouts().StartPlaceID) return OnClickGo(scene);
	LoadPanel::ClosePanel(node);
	if (auto panel = Open<SceneInfoPanel>()) panel->Init(scene);
}
