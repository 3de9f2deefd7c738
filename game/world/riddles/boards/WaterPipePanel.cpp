#include "game/world/riddles/boards/WaterPipePanel.h"

#include "engine/base/Random.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "tables/aid_continue_def.h"
#include "tables/hydropower_piece_def.h"

COMPONENT_NAME(WaterPipePanel)

static constexpr Art Centre{"WaterPipe", Art::Silent, Art::None};
static constexpr int Quarters = 4, QuarterTurn = 90;

void WaterPipePanel::Created() { OnClick("Ret", &WaterPipePanel::Fail); }

void WaterPipePanel::Init(int id, Action callBack, int limitTime, Action failCallBack, bool isShowHint) {
	constexpr int TurnThem = 3380;
	this->callBack = std::move(callBack);
	this->failCallBack = std::move(failCallBack);
	StopAll();
	if (!InitGrid(id)) return Fail();
	SetText("Hint", isShowHint ? Word(TurnThem) : "");
	SetText("Time", "");
	endTime = Clock::Game() + limitTime;
	if (limitTime > 0) Run(TimeCheck());
}

bool WaterPipePanel::InitGrid(int id) {
	auto *row = CSV::hydropower_piece_def::Get(id);
	if (!row) return false;
	auto centre = Find<Image>("Center");
	centre->sprite = Centre(Format("Center_{0}", row->res()));
	centre->NativeSize();
	centre->node->Show(centre->sprite);
	Vec2 covered = centre->sprite ? centre->sprite->Size() / 2 : Vec2();

	Util::RemoveChildren(At("Grid"));
	int number = row->res_debris_start();
	Vec2 cell = LoadSprite::GetWaterPipeRes(number)->Size();
	for (int line = 0; line < row->row(); line++)
		for (int column = 0; column < row->column(); column++) {
			Vec2 place =
			    cell * Vec2{float(column) - float(row->column() - 1) / 2, float(row->row() - 1) / 2 - float(line)};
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
	piece->angles.z = float((int(piece->angles.z) + (Quarters - 1) * QuarterTurn) % (Quarters * QuarterTurn));
	if (!IsFinish()) return;
	StopAll();
	if (Action success = callBack) success();
}

bool WaterPipePanel::IsFinish() const {
	return std::ranges::all_of(At("Grid")->Children(), [](const NodeRef &piece) { return piece->angles.z == 0; });
}

Task WaterPipePanel::TimeCheck() {
	double left;
	do {
		co_await Seconds(1);
		left = endTime - Clock::Game();
		int seconds = Truncate(std::ceil(std::max(left, 0.0)));
		SetText("Time", TimeFormat::SetDoubleDigit(seconds / 60) + ":" + TimeFormat::SetDoubleDigit(seconds % 60));
	} while (left >= 0);
	OverTime();
}

void WaterPipePanel::OverTime() {
	constexpr auto MoreTime = AdvertisementType::小游戏时间延长;
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return Fail();
	Clock::SetScale(0);
	auto extend = [game = Ref(this)] {
		Clock::SetScale(1);
		if (!game) return;
		if (auto *aid = CSV::aid_continue_def::Get(int(MoreTime))) game->endTime += aid->aidvalue();
		game->Run(game->TimeCheck());
	};
	auto decline = [game = Ref(this)] {
		Clock::SetScale(1);
		if (game) game->Fail();
	};
	offer->Init(MoreTime, extend, decline);
}

void WaterPipePanel::Fail() {
	if (Action failure = std::exchange(failCallBack, {})) failure();
	LoadPanel::ClosePanel("PuzzlePanel");
	LoadPanel::ClosePanel(node);
}
