/*
 * Lays out a grid of pipe pieces around an optional centre picture, turns each by a random number
 * of quarters, and reports success once all angles are zero. Init hands the callbacks and the
 * limit to TimedGame, builds the grid and then starts the clock. Each tap goes through Turn, which
 * asks IsFinish. The angles of the nodes are the whole state of the puzzle; nothing else records
 * it.
 */
#include "game/world/riddles/boards/WaterPipePanel.h"

#include "engine/base/Random.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "tables/hydropower_piece_def.h"

COMPONENT_NAME(WaterPipePanel)

static constexpr Art Centre{"WaterPipe", Art::Silent, Art::None};
static constexpr int Quarters = 4, QuarterTurn = 90;

void WaterPipePanel::Created() { OnClick("Ret", &WaterPipePanel::AskToLeave); }

void WaterPipePanel::Init(int id, Action callBack, int limitTime, Action failCallBack, bool isShowHint) {
	constexpr int TurnThem = 3380;
	Await(std::move(callBack), limitTime, std::move(failCallBack));
	if (!InitGrid(id)) return Leave();
	SetText("Hint", isShowHint ? Word(TurnThem) : "");
	StartClock("Time");
}

bool WaterPipePanel::InitGrid(int id) {
	auto *row = CSV::hydropower_piece_def::Get(id);
	if (!row) return false;
	auto centre = Find<Image>("Center");
	centre->sprite = Centre(Format("Center_{0}", row->res()));
	centre->NativeSize();
	centre->node->Show(centre->sprite);
	// Half the size of the centre picture. Without a picture it is zero, so every cell gets a
	// piece.
	Vec2 covered = centre->sprite ? centre->sprite->Size() / 2 : Vec2();

	Util::RemoveChildren(At("Grid"));
	int number = row->res_debris_start();
	Vec2 cell = LoadSprite::GetWaterPipeRes(number)->Size();
	for (int line = 0; line < row->row(); line++)
		for (int column = 0; column < row->column(); column++) {
			// Centres the grid on the origin with the first line on top: of 4 columns the first
			// lies at -1.5 cells, of 3 rows the first at +1.
			Vec2 place =
			    cell * Vec2{float(column) - float(row->column() - 1) / 2, float(row->row() - 1) / 2 - float(line)};
			// A cell is left out when its middle lies under the centre picture both ways. The
			// number goes up just for pieces that are placed, so the pictures are numbered without
			// gaps.
			if (std::abs(place.x) >= covered.x || std::abs(place.y) >= covered.y) AddPiece(number++, place);
		}
	return true;
}

void WaterPipePanel::AddPiece(int number, Vec2 place) {
	NodeRef piece = Util::CloneObj(At("Piece"), At("Grid"));
	piece->name = AsText(number);
	auto picture = piece->Find<Image>("");
	picture->sprite = LoadSprite::GetWaterPipeRes(number);
	picture->NativeSize();
	piece->SetLocalPos(place);
	piece->angles.z = float(Random::Range(0, Quarters) * QuarterTurn);
	piece->Find<Button>("")->click.Add([this, piece] { Turn(piece); });
}

void WaterPipePanel::Turn(NodeRef piece) {
	// Three quarters forward are one quarter back, without a negative angle: 90 becomes 360 % 360
	// = 0, and 0 becomes 270. Whole numbers keep the comparison with 0 in IsFinish exact.
	piece->angles.z = float((int(piece->angles.z) + (Quarters - 1) * QuarterTurn) % (Quarters * QuarterTurn));
	if (IsFinish()) Won();
}

bool WaterPipePanel::IsFinish() const {
	return std::ranges::all_of(At("Grid")->Children(), [](const NodeRef &piece) { return piece->angles.z == 0; });
}

void WaterPipePanel::Leave() {
	TimedGame::Leave();
	LoadPanel::ClosePanel("PuzzlePanel");
}
