#include "tests/game/ui/Looks.h"

#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/files/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace {

constexpr float SmallestButton = 44;

/// The node's box on the canvas, whose middle is the origin.
Rect OnCanvas(const Node &node) {
	Rect box = node.Box();
	Vec2 a = Canvas::FromScreen(Canvas::ToScreen(node.ToWorld().Apply({box.x, box.y})));
	Vec2 b = Canvas::FromScreen(Canvas::ToScreen(node.ToWorld().Apply({box.x + box.w, box.y + box.h})));
	return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

bool IsInList(NodeRef node) {
	for (; node; node = node->Parent())
		if (node->Get<Scroll>()) return true;
	return false;
}

} // namespace

std::vector<std::string> Blemishes(NodeRef panel) {
	std::vector<std::string> found;
	auto complain = [&](const Node &node, const std::string &what) { found.push_back(node.Path() + " " + what); };
	Vec2 half = Canvas::Size() / 2;
	auto beyondEdge = [&](const Node &node) {
		Rect box = OnCanvas(node);
		return box.x < -half.x - 1 || box.y < -half.y - 1 || box.x + box.w > half.x + 1 || box.y + box.h > half.y + 1;
	};

	for (auto &text : panel->All<Text>()) {
		if (!text->Active() || text->text.empty()) continue;
		if (!text->Fits()) complain(*text->node, "does not fit its box: " + text->text);
		if (!IsInList(text->node) && beyondEdge(*text->node)) complain(*text->node, "leaves the screen");
	}
	for (auto &control : panel->All<Control>()) {
		const Node &node = *control->node;
		if (!control->Active() || IsInList(control->node)) continue;
		Rect box = OnCanvas(node);
		if (box.w < SmallestButton - 0.5f || box.h < SmallestButton - 0.5f)
			complain(node, Format("is too small for a finger: {0} x {1}", int(box.w), int(box.h)));
		if (beyondEdge(node)) complain(node, "leaves the screen");
		NodeRef top = Input::HitTop(Canvas::ToScreen(node.ToWorld().Apply(node.Box().Center())));
		if (!top || !top->Inside(node)) complain(node, "lies under " + (top ? top->Path() : "nothing, and is not hit"));
	}
	return found;
}

void LookAt(const Exhibit &exhibit, const std::string &picture) {
	SCOPED_TRACE(picture);
	LoadPanel::AddPanel(exhibit.panel);
	NodeRef panel = LoadPanel::GetPanelTrans(exhibit.panel);
	ASSERT_TRUE(panel) << exhibit.panel;
	exhibit.fill();
	Game::Pass(exhibit.wait);
	TakePicture(picture);
	EXPECT_THAT(Blemishes(panel), testing::IsEmpty());
	LoadPanel::ClosePanel(panel);
	Game::Pass(0.1);
}

void UseScreen(int width, int height, int language) {
	Video::Open({.headless = true, .width = width, .height = height});
	FileSaveData::Me->GSystem.language = language;
	Layouts::Forget();
}

void TakePicture(const std::string &name) {
	auto picture = Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); });
	if (const char *folder = std::getenv("GALLERY"); folder && picture)
		Files::Write(std::string(folder) + "/" + name + ".png", picture->Png());
}
