/*
 * Runs a game in which a bird flies through gaps between moving columns, and the screen around it.
 * The screen starts the game with a callback and shows the score and the start button again when
 * that is called. In each frame the game adds a column if needed, moves columns and bird, looks
 * for a hit, and only then counts the columns passed. Positions are measured from the middle of
 * the canvas.
 */
#include "game/modes/minigames/small/flying/SmallGamePanel.h"

#include "engine/base/Random.h"
#include "engine/draw/Pictures.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/pictures/FrameAnimation.h"

namespace SmallGames {

COMPONENT_NAME(SmallGame_1)
COMPONENT_NAME(SmallGamePanel)
SCREEN(SmallGamePanel, .hidesHealth = true)

// What all small games have

void SmallGame::StartGame(std::function<void()> callback) {
	// The callback is kept from one start to the next and replaced by each StartGame.
	gameOverCallback = std::move(callback);
	ResetGame();
}

void SmallGame::ResetGame() {
	score = 0;
	isGameOver = false;
}

void SmallGame::GameOver() {
	isGameOver = true;
	if (gameOverCallback) gameOverCallback();
}

// The bird

constexpr float Beyond = 60; ///< so far outside the edges columns come and go

// Nodes and list are emptied together, since each entry refers to a node. The screen is then
// filled with columns up to near its right edge, so that play begins at once.
void SmallGame_1::ResetGame() {
	SmallGame::ResetGame();
	Util::RemoveChildren(At("Columns"));
	columnList.clear();
	At("Player")->SetLocalPos({-Canvas::Size().x / 4, 0});
	fall = 0;
	constexpr int ForEver = -1, BeatsASecond = 8;
	Find<FrameAnimation>("Player")->Play({Pictures::Get("Small/Bird"), Pictures::Get("Small/Bird_2")}, ForEver,
	                                     BeatsASecond);
	while (IsNeedGenerateColumn()) GenerateColumn();
}

// On a canvas 1000 wide the edge is at 500, and a new column is due when the last is left of 440.
// The next one stands 180 to 220 further on, and so begins outside the edge.
bool SmallGame_1::IsNeedGenerateColumn() const {
	return columnList.empty() || columnList.back().view->LocalPos().x < Canvas::Size().x / 2 - Beyond;
}

void SmallGame_1::GenerateColumn() {
	constexpr float Nearest = 180, Farthest = 220, Change = 50, Highest = 150;
	// The first column stays at zero, the middle of the canvas, a quarter of the width to the
	// right of the bird.
	Vec2 place;
	if (!columnList.empty()) {
		Vec3 last = columnList.back().view->LocalPos();
		place.x = last.x + Random::Range(Nearest, Farthest);
		// Each gap lies at most 50 above or below the last, and within 150 of the middle: 140 and
		// a change of 40 give 150.
		place.y = std::clamp(last.y + Random::Range(-Change, Change), -Highest, Highest);
	}
	NodeRef view = Util::CloneObj(At("Item"), At("Columns"));
	view->SetLocalPos(place);
	columnList.push_back({view});
}

void SmallGame_1::Frame() {
	SetText("Score", isGameOver ? "" : AsText(score));
	if (isGameOver) return;
	if (IsNeedGenerateColumn()) GenerateColumn();
	MoveColumns();
	MovePlayer();
	// A hit ends the frame before the count, so the column that was hit gives no point in it.
	if (HasHitSomething()) {
		Find<FrameAnimation>("Player")->Stop();
		return GameOver();
	}
	CountPassed();
}

void SmallGame_1::MoveColumns() {
	constexpr float Speed = 200;
	for (Column &column : columnList)
		column.view->SetLocalPos(column.view->LocalPos() - Vec3{Speed * Clock::Step(), 0});
	// The node goes together with its entry; afterwards nothing here would refer to it.
	std::erase_if(columnList, [](const Column &column) {
		bool isGone = column.view->LocalPos().x < -Canvas::Size().x / 2 - Beyond;
		if (isGone) column.view->Remove();
		return isGone;
	});
}

void SmallGame_1::MovePlayer() {
	constexpr float Hundred = 100, Gravity = 9.81f * Hundred, Drag = 4;
	// Despite its name, `fall` is positive upwards: a tap adds to it and gravity takes from it.
	if (Input::Down()) fall += force * Hundred;
	fall -= Gravity * Clock::Step();
	// A step of 0.02 seconds leaves 92 percent of the speed. The lower bound keeps a step longer
	// than a quarter of a second from turning the direction round.
	fall *= std::max(1 - Drag * Clock::Step(), 0.0f);
	At("Player")->SetLocalPos(At("Player")->LocalPos() + Vec3{0, fall * Clock::Step()});
}

// Bird and columns have different parents, so their local places cannot be compared. World places
// are brought back to canvas units, in which the sizes are given.
static Vec2 PlaceOf(const Node &node) { return Vec2(node.WorldPos()) / Canvas::ToWorldUnits; }

static bool Touch(const Node &a, const Node &b) {
	// Two boxes touch when they are closer than half their summed sizes on both axes: widths of 40
	// and 60 need less than 50 between the centres.
	Vec2 way = PlaceOf(a) - PlaceOf(b), reach = (a.Size() + b.Size()) / 2;
	return std::abs(way.x) < reach.x && std::abs(way.y) < reach.y;
}

bool SmallGame_1::HasHitSomething() const {
	NodeRef player = At("Player");
	// The bird has to stay on the canvas whole: with a height of 600 and a bird of 40, its centre
	// may go 280 up or down.
	Vec2 room = (Canvas::Size() - player->Size()) / 2, place = PlaceOf(*player);
	if (std::abs(place.x) > room.x || std::abs(place.y) > room.y) return true;
	return std::ranges::any_of(columnList, [&](const Column &column) {
		return Touch(*player, *column.view->At("Column_Top")) || Touch(*player, *column.view->At("Column_Bottom"));
	});
}

void SmallGame_1::CountPassed() {
	for (Column &column : columnList) {
		// A column counts when the bird has been inside its whole box and is out again. `isInto`
		// is updated after the test, so it tells of earlier frames, and the exchange runs only on
		// leaving, which gives one point for each column.
		bool isInGap = Touch(*At("Player"), *column.view);
		if (column.isInto && !isInGap && !std::exchange(column.isAddScore, true)) score++;
		column.isInto |= isInGap;
	}
}

// The screen

void SmallGamePanel::Created() {
	currentSmallGame = Find<SmallGame>("1");
	OnClick("Start", &SmallGamePanel::OnClickStart);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void SmallGamePanel::OnClickStart() {
	At("1")->Show(true);
	for (const char *part : {"FinalScore", "Start"}) At(part)->Show(false);
	currentSmallGame->StartGame([this] { OnGameOver(); });
}

void SmallGamePanel::OnGameOver() {
	for (const char *part : {"FinalScore", "Start"}) At(part)->Show(true);
}

void SmallGamePanel::Frame() {
	constexpr int Score = 3347;
	SetText("FinalScore", Word(Score) + Word(Words::Colon) + AsText(currentSmallGame->score));
	// The game's node stays visible after the end, so this sign remains until the next start
	// resets isGameOver.
	At("GameOver")->Show(currentSmallGame->isGameOver && At("1")->Shown());
}

} // namespace SmallGames
