#include "game/world/guide/GuidePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/tweens/ImageMove.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/scenes/MapMove.h"
#include "tables/game_guide_def.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <initializer_list>
#include <utility>

COMPONENT_NAME(GuidePanel)
SCREEN(GuidePanel, .stays = true, .places = {{"GuidePanel", "GuidePanel"}}) // on top of everything

using GuidePositions::Nowhere;
using WorldRecords::Progress;

Global<Ref<GuidePanel>> GuidePanel::Me;

static constexpr float speed = 10;        ///< of the hand, in scene units a second
static constexpr double StepPause = 0.01; ///< before a new step is shown
static constexpr double FingerTime = 0.3; ///< between the finger's two pictures
static constexpr double ReadTime = 0.5;   ///< before a tap closes what is to be read: a double click opens it, too
static constexpr Vec3 Parked{5000, 0, 0}; ///< a text that is not shown
static constexpr int BottleStep = -1;     ///< the first of all
static constexpr int MapDrag = 2007;
static constexpr int DragSteps[] = {105, 1002, MapDrag}; ///< here something is dragged, so no finger taps
static constexpr int OntoTheMap[] = {BottleStep, 12, 25, 37}; ///< the bottle, the flotsam, the smithy, the bed

/// Here there is something to read: any tap closes it, and beside the button at which the hand points this one works.
struct Reading {
	int step;
	const char *panel, *button;
};
static constexpr Reading Readings[] = {{5, "MainAttribInfoPanel", "Ret"}, {48, "TaskPanel", "TaskInfo/True"}};

static float DistanceSquared(Vec3 a, Vec3 b) {
	Vec3 way = a - b;
	return way.x * way.x + way.y * way.y + way.z * way.z;
}
static bool IsSame(Vec3 a, Vec3 b) { return DistanceSquared(a, b) < 1e-10f; }

static const Reading *OpenReading() {
	for (const Reading &reading : Readings)
		if (reading.step == Progress().GuideID && LoadPanel::PanelIsActive(reading.panel)) return &reading;
	return nullptr;
}

/// Whether a button stands there that closes what is read, and does its own work.
static bool EndsReading(Vec3 position) {
	const Reading *reading = OpenReading();
	NodeRef button = reading ? LoadPanel::GetPanelTrans(reading->panel)->Child(reading->button) : NodeRef();
	return button && IsSame(position, button->WorldPos());
}

/// A notice, a question or an offer of help that no step has asked for, such as that a trip has ended meanwhile, or
/// that the service did not answer.
static NodeRef UnaskedNotice() {
	constexpr int ReadTheFeat = 44, LineUpRewards = 3108, SowVines = 3203, HurryVines = 3205;
	static constexpr struct {
		const char *panel;
		std::array<int, 2> explainedBy; ///< steps
	} Notices[] = {{"SmallHintPanel", {SowVines, HurryVines}},
	               {"ShowHintInfoPanel", {ReadTheFeat}},
	               {"AdFunctionPanel"},
	               {"StageRewardsPanel", {LineUpRewards}}}; // may come for an earlier hero's line-ups
	for (const auto &notice : Notices)
		if (std::ranges::count(notice.explainedBy, Progress().GuideID) == 0)
			if (NodeRef panel = LoadPanel::GetPanelTrans(notice.panel)) return panel;
	return {};
}

/// These can come at any time, and what the hand points at lies behind them.
static bool IsInterrupted() {
	return UnaskedNotice() || LoadPanel::PanelIsActive(2, {"HintPlotPanel", "QuitPanel", "StartGameRewardPanel",
	                                                       "DeadPanel", "NetworkHintPanel", "AntiAddictionPanel",
	                                                       "ObsessHintPanel", "LogOutHintPanel"});
}

Ref<GuidePanel> GuidePanel::Begin(int step) {
	if (!GuideRange::Returns(Progress().GuideID)) Progress().OldGuideID = Progress().GuideID;
	Progress().GuideID = step;
	return Open<GuidePanel>();
}

void GuidePanel::Created() {
	Me = this;
	HandsTrans = At("Hand");
	HandImage = Find<Image>("Hand/Image");
	TextAreaTrans = At("Hand/TextArea");
	OnClick("Pass", &GuidePanel::OnClickPass);
	auto showSkip = [this] { SetText("Pass/Text", Word(Words::Skip)); };
	showSkip();
	SetLanguage::changed->Add(*this, showSkip);
	CloseMoveHand();
}

void GuidePanel::FirstFrame() {
	PlacePass();
	At("Pass")->Show(FileSaveData::Me->GSystem.IsCanPassGuild || Progress().GuideID > 99);
	ST = Clock::Game();
}

/// At the right edge, also of a window that changes, and never on what the hand has to say.
void GuidePanel::PlacePass() {
	int step = Progress().GuideID;
	Vec2 half = LoadPanel::GetCanvasTrans()->Size() / 2;
	bool isHome = step >= 100 && step < 200;
	Vec2 place{half.x - 62 - ScreenFit::Notch(), (isHome ? 201 : 291) - half.y};
	constexpr Vec2 Gap{8, 8};
	NodeRef pass = At("Pass"), hint = At("Hand/TextArea/Text")->Parent();
	Rect box = hint->Box();
	Vec2 low = hint->ToWorld().Apply({box.x, box.y}) / Canvas::ToWorldUnits, high = low + Vec2{box.w, box.h};
	Vec2 reach = pass->Size() / 2 + Gap;
	if (place.x + reach.x > low.x && place.x - reach.x < high.x && place.y + reach.y > low.y &&
	    place.y - reach.y < high.y)
		place.y = high.y + 2 * reach.y < half.y ? high.y + reach.y : low.y - reach.y;
	pass->SetLocalPos(place);
}

void GuidePanel::Close() { LoadPanel::ClosePanel(node); }

// The hand

/// In a low window a button of the main screen can lie over what the hand points at on a map, which then comes to the
/// middle.
static void Uncover(Vec3 target) {
	if (target.x <= Nowhere.x || !OpenMap::Me || std::ranges::count(OntoTheMap, Progress().GuideID) == 0) return;
	Vec2 place = Canvas::ToScreen(target);
	NodeRef top = Input::HitTop(place), buttons = LoadPanel::GetPanelTrans("MainPanel");
	if (!top || !buttons || !top->Inside(*buttons)) return;
	NodeRef map = OpenMap::Me->node->At("Image");
	map->SetLocalPos(MapMove::Covering(*map, Vec2(map->LocalPos()) - Canvas::FromScreen(place)));
}

void GuidePanel::Frame() {
	PlacePass();
	// The tap that ends an interruption is none on what lies behind it.
	if (IsInterrupted()) ST = Clock::Game() + Clock::Step();
	if (Clock::Game() - ST <= StepPause) {
		PointAt(Nowhere);
	} else {
		const GuideRange &range = GuideRange::For(Progress().GuideID);
		PointAt(range.position ? range.position(Progress().GuideID) : Nowhere);
		bool isDrag = false;
		for (int step : DragSteps) isDrag |= step == Progress().GuideID;
		HandImage->node->Show(!isDrag);
		if (Progress().GuideID == MapDrag) UpdateTextPosition(); // no hand to wait for
		bool isRead = Input::Up() && !IsMove && Clock::Game() - ST > ReadTime;
		const Reading *reading = isRead ? OpenReading() : nullptr;
		if (reading) {
			LoadPanel::ClosePanel(reading->panel);
			NextGuide();
		}
	}
	MoveHand();
	if (!IsMove) Uncover(HandsTrans->WorldPos());
	RaiseHand();
	ChangeFinger();
}

/// At the lower edge it stands higher, so that it is seen whole and its tip is still on the button.
void GuidePanel::RaiseHand() {
	constexpr float Reach = 80, Most = 34; ///< from the tip to the wrist; half of a button
	float below = -Canvas::Size().y / 2 - (Canvas::FromScreen(Canvas::ToScreen(HandsTrans->WorldPos())).y - Reach);
	float raised = std::clamp(below, 0.0f, Most);
	HandImage->node->offset.y += raised - std::exchange(Raised, raised);
}

/// Out of sight it is put at once. A hand that is on its way goes on to where it was sent.
void GuidePanel::PointAt(Vec3 target) {
	constexpr int HomeGround = 100;
	bool isAtOnce = target.x <= Nowhere.x || Progress().GuideID == HomeGround;
	if (isAtOnce || IsSame(OldPosition, target)) {
		HandsTrans->SetWorldPos(target);
		IsMove = false;
		if (target.x > Nowhere.x) OldPosition = target;
		return;
	}
	if (IsMove) return;
	DesctionPostion = target;
	HandsTrans->SetWorldPos(OldPosition);
	IsMove = true;
	TextAreaTrans->SetLocalPos(Parked);
}

void GuidePanel::MoveHand() {
	if (!IsMove) {
		if (auto *row = CSV::game_guide_def::Find(Progress().GuideID))
			SetText("Hand/TextArea/Text", DescFormat::GetDesc(row->desc()));
		return;
	}
	Vec3 now = HandsTrans->WorldPos(), way = DesctionPostion - now;
	float left = std::sqrt(DistanceSquared(DesctionPostion, now)), step = speed * Clock::Step();
	if (step < left) {
		HandsTrans->SetWorldPos(now + way * (step / left));
		return;
	}
	HandsTrans->SetWorldPos(DesctionPostion);
	IsMove = false;
	OldPosition = DesctionPostion;
	UpdateTextPosition();
}

void GuidePanel::ChangeFinger() {
	if (Clock::Game() - HandUpdateTime <= FingerTime) return;
	const Sprite *down = LoadSprite::GetCommen("gide"), *up = LoadSprite::GetCommen("gide2");
	HandImage->sprite = HandImage->sprite == down ? up : down;
	HandUpdateTime = Clock::Game();
}

void GuidePanel::UpdateTextPosition() {
	auto *row = CSV::game_guide_def::Find(Progress().GuideID);
	if (!row) return;
	std::string text = DescFormat::GetDesc(row->desc());
	SetText("Hand/TextArea/Text", text);
	TextAreaTrans->SetLocalPos(text.empty() || text == "0" ? Parked : BesideHand({row->x_ratio(), row->y_ratio()}));
}

/// At an edge, where the text would be pushed back over what the hand points at, it stands on the other side.
Vec3 GuidePanel::BesideHand(Vec2 place) const {
	constexpr float HalfText = 45;
	float hand = Canvas::FromScreen(Canvas::ToScreen(HandsTrans->WorldPos())).y;
	bool isBeyond = std::abs(hand + place.y) > Canvas::Size().y / 2 - HalfText && hand * place.y > 0;
	return isBeyond ? Vec3(place.x, -place.y) : Vec3(place);
}

void GuidePanel::SetMoveHand(Vec3 start, Vec3 end) {
	At("MoveHand")->Show(true);
	Find<ImageMove>("MoveHand")->InitPosition(start, end);
}

void GuidePanel::CloseMoveHand() { At("MoveHand")->Show(false); }

// The steps

bool GuidePanel::PointsAt(Vec3 position) const {
	constexpr float Near = 1e-5f;
	Vec3 hand = HandsTrans->WorldPos();
	return std::abs(position.x - hand.x) <= Near && std::abs(position.y - hand.y) <= Near;
}

bool GuidePanel::HoldsMap() const {
	constexpr Vec2 Margin{100, 130}; // where buttons may cover it
	int step = Progress().GuideID;
	if (step > GuideRange::MaxStartGuide) return false;
	if (std::ranges::count(OntoTheMap, step) == 0 || HandsTrans->WorldPos().x <= Nowhere.x) return true;
	Vec3 target = IsMove ? DesctionPostion : HandsTrans->WorldPos();
	Vec2 place = Canvas::FromScreen(Canvas::ToScreen(target)), view = Canvas::Size() / 2 - Margin;
	return std::abs(place.x) < view.x && std::abs(place.y) < view.y;
}

bool GuidePanel::Allows(const NodeRef &button) {
	if (NodeRef notice = UnaskedNotice(); notice && button && button->Inside(*notice)) return true;
	return !IsMove && button && IsClickPosition(button->WorldPos());
}

bool GuidePanel::IsClickPosition(Vec3 position) {
	if (!PointsAt(position) && !EndsReading(position)) return false;
	ClickNextGuide();
	return true;
}

void GuidePanel::OnClickGuide(Vec3 position) {
	if (IsSame(position, HandsTrans->WorldPos())) NextGuide();
}

void GuidePanel::NextGuide() {
	int left = Progress().GuideID++;
	TalkingDataMoudle::GameMonitorByKeyValuePair("新手引导", AsText(left), "*");
	ClickBtnST = Clock::Game();
	CloseMoveHand();
	if (!FinishRange(left) || left >= 100) return;
	TimeSchedule::OpenFunctionRightNow();
	ShareMoudel::ShowPropupUI(2, 0, 0, 0);
	TalkingDataMoudle::GameEventMonitorNullPara("新手引导结束");
}

/// On the way to the beach and home, a hero who has arrived already needs no word about the journey.
void GuidePanel::ClickNextGuide() {
	int &step = Progress().GuideID, left = step;
	const HeroMoveState &place = PlayerData::GetHero()->MoveState;
	bool isThere = place.StartPlaceID == place.DestinationID;
	step += (left == 11 || left == 25) && isThere ? 2 : 1;
	FinishRange(left);
}

/// The new step is shown from the next frame on. True when there is none, as the one that was left was the last.
bool GuidePanel::FinishRange(int left) {
	ST = Clock::Game();
	UpdateTextPosition();
	const GuideRange &range = GuideRange::For(left);
	if (Progress().GuideID <= range.last) return false;
	range.Finish(false);
	Close();
	return true;
}

/// Invisible buttons called "Guide…", at which only the hand points, would catch the player's next tap.
static void HideMarks(const NodeRef &node, bool isOfGuide = false) {
	for (const NodeRef &child : node->Children()) {
		bool isMark = isOfGuide || child->name.starts_with("Guide");
		isMark && child->Get<Button>() ? child->Show(false) : HideMarks(child, isMark);
	}
}

void GuidePanel::OnClickPass() {
	for (const NodeRef &screen : LoadPanel::GetCanvasTrans()->Children()) HideMarks(screen);
	int left = Progress().GuideID;
	GuideRange::For(left).Finish(true);
	if (left < 100) {
		TimeSchedule::OpenFunctionRightNow();
		ShareMoudel::ShowPropupUI(2, 0, 0, 0);
	}
	Close();
	TalkingDataMoudle::GameEventMonitorNullPara("新手引导跳过");
}

// Going on after an interruption

namespace {

/// Steps that cannot be shown again by themselves, and the one to begin with instead.
struct Rewind {
	int first, last, to;
};

void GoBack(std::initializer_list<Rewind> rewinds) {
	int &step = Progress().GuideID;
	for (const Rewind &rewind : rewinds)
		if (step >= rewind.first && step <= rewind.last) {
			step = rewind.to;
			return;
		}
}

} // namespace

void GuidePanel::InitStartGuideID() {
	int &step = Progress().GuideID;
	if (step == 0) step = BottleStep;
	if (step > GuideRange::MaxStartGuide) Close();
	if (PlayerData::GetHero()->MoveState.IsMoving) return;
	// Whoever stands before the door of the home has to be led in again.
	constexpr int TapHome = 22, AtHome = 24;
	if (step == AtHome && PlayerData::GetHero()->MoveState.MapID == MapIds::WorldMap) step = TapHome;
	int search = LoadPanel::PanelIsActive("SceneMapPanel") ? 11 : 9;
	int sleep = PlayerData::GetHero()->heroState.IsSleep ? 40 : 42;
	GoBack({{4, 5, 6},
	        {10, 10, search},
	        {13, 14, 12},
	        {15, 17, 16},
	        {18, 21, 20},
	        {23, 23, 22},
	        {26, 29, 25},
	        {30, 30, 31},
	        {33, 34, 32},
	        {35, 35, 36},
	        {38, 39, 37},
	        {40, 40, sleep},
	        {41, 41, 42},
	        {43, 46, 47},
	        {48, 48, 49}});
}

void GuidePanel::InitHomeGuideID() {
	if (Progress().GuideID == GuideRange::MaxHomeGuide && !PlayerData::Me->homeInvasion->InvasionIsHappen) {
		Progress().GuideID++;
		Close();
	}
	GoBack({{102, 103, 101}, {104, 104, 105}, {108, 111, 107}});
}

void GuidePanel::InitLostLandGuideID() { GoBack({{204, 205, 206}, {207, 211, 206}}); }

void GuidePanel::InitArtifactGuideID() { GoBack({{302, 303, 301}, {304, 304, 305}, {306, 307, 305}, {308, 308, 309}}); }

void GuidePanel::InitForeverEquipGuide() {
	const GuideRange &range = GuideRange::For(Progress().GuideID);
	if (Progress().GuideID == range.last) {
		range.Finish(false);
		Close();
		return;
	}
	GoBack({{402, 408, 401}, {411, 411, 410}, {413, 413, 412}});
}

void GuidePanel::InitMiningGuide() { GoBack({{506, 506, 505}}); }
