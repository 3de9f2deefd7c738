/*
 * Runs the table on which herbs are dragged from the backpack into a bowl or a pan, while a pot
 * travels over a map. Bowl and pot are components of their own, which the panel looks up by node
 * path and drives from drops, taps and keys. Movement that lasts longer than a frame runs as
 * tasks; those that must be ended from elsewhere are started under a name or kept in a TaskRef. A
 * change of canvas size lays the panel out again and refills the backpack list.
 */
#include "game/modes/minigames/small/herbs/HerbalPanel.h"

#include "engine/draw/Pictures.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/Backpack.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/effects/UIGray.h"
#include "game/ui/pictures/FrameAnimation.h"
#include "game/ui/tweens/Glide.h"
#include "game/world/riddles/DragPiece.h"

#include <cmath>
#include <numbers>

namespace Herb {

COMPONENT_NAME(GrinderManager)
COMPONENT_NAME(GallipotManager)
COMPONENT_NAME(HerbalPanel)

// The bowl

void GrinderManager::PutInHerb(const Herb &given) {
	constexpr int IsFull = 8540;
	// A bowl that is in use refuses the new herb with a message and keeps the old one, so its
	// running tasks are not started twice.
	if (herb) return Toast(IsFull);
	herb = given;
	At("Herb")->Show(true);
	Find<Image>("Herb")->sprite = LoadSprite::GetHerbSprite(herb->res);
	// The two tasks run side by side. The strokes would go on for ever by themselves, so they get
	// a name by which Grinding can end them.
	Run(Grinding());
	Run(RobbingAnimation(), "strokes");
}

void GrinderManager::ClearHerb() {
	// The tasks have to end together with the herb: Grinding reads herb->res after its last wait,
	// when the optional would already be empty.
	herb.reset();
	At("Herb")->Show(false);
	StopAll();
}

Task GrinderManager::Grinding() {
	auto effect = Find<UIGray>("Herb");
	// GrayPara climbs from 0 to 1 by the time of each frame, then drops back to 0 as the ground
	// picture takes over. For res 3 that picture is "3_1".
	for (effect->GrayPara = 0; effect->GrayPara < 1; effect->GrayPara += Clock::Step()) co_await NextFrame();
	effect->GrayPara = 0;
	Stop("strokes");
	Find<Image>("Herb")->sprite = LoadSprite::GetHerbSprite(AsText(herb->res) + "_1");
}

Task GrinderManager::RobbingAnimation() {
	constexpr Vec2 Down{0, 8}, Up{0, 45};
	while (true) {
		co_await Glide(At("Rod"), Down, Up, 0.3f);
		co_await Glide(At("Rod"), Up, Down, 0.1f);
	}
}

// The pot

void GallipotManager::PutInHerb(const Herb &herb) {
	herbs.push_back(herb);
	InitMoveWay();
}

void GallipotManager::InitMoveWay() {
	// The way is worked out afresh from all herbs, and the pot heads for its first point again.
	// The old markers go first, so that the new ones, named "0", "1" and so on, do not pile up on
	// them.
	moveWay = WayOf(herbs);
	moveNodeIndex = 0;
	Util::RemoveChildren(At("Ways/Content"));
	for (int number = 0; Vec2 place : moveWay) {
		NodeRef point = Util::CloneObj(At("Ways/Item"), At("Ways/Content"));
		point->name = AsText(number++);
		point->SetLocalPos(place);
	}
}

// An empty way, or one already travelled to its end, does not start the pot. Frame relies on this,
// as it indexes moveWay without a check of its own.
void GallipotManager::StartMove() { isMoving = moveNodeIndex < moveWay.size(); }

void GallipotManager::Frame() {
	constexpr float Speed = 10;
	if (!isMoving) return;
	Vec2 next = moveWay[moveNodeIndex];
	At("Gallipot")->SetLocalPos(MoveTowards(Vec2(At("Gallipot")->LocalPos()), next, Speed * Clock::Step()));
	// The last step towards a point has to land exactly on it, for only equality moves the index
	// on. After the last point isMoving turns false.
	if (Vec2(At("Gallipot")->LocalPos()) == next) isMoving = ++moveNodeIndex < moveWay.size();
}

NodeRef GallipotManager::FindNearFormula() const {
	NodeRef nearest;
	// Hidden formulas are passed over, and so is anything 1000000 units away or more. Of two at
	// the same distance the earlier child wins.
	float best = 1000000;
	for (NodeRef formula : At("Formula")->Children()) {
		float distance = (Vec2(formula->LocalPos()) - Vec2(At("Gallipot")->LocalPos())).Length();
		if (formula->Shown() && distance < best) nearest = formula, best = distance;
	}
	return nearest;
}

bool GallipotManager::ComparisonOverlap() const {
	constexpr float Enough = 0.8f; // percent
	auto areaOf = [](const Node &node) {
		return Rectangle{node.LocalPos().x, node.LocalPos().y, node.Size().x * node.scale.x,
		                 node.Size().y * node.scale.y};
	};
	NodeRef formula = FindNearFormula();
	// A sliver is enough: two squares of 100 by 100 that share 10 by 9 have 90 of 10000 in common,
	// which is 0.9 percent. The test for a formula comes first because the nearest one may be
	// empty.
	return formula && OverlapCalculator::CalculateOverlapPercentage(areaOf(*At("Gallipot")), areaOf(*formula)) > Enough;
}

// The table

void HerbalPanel::Created() {
	AdjustmentUILayout();
	OnClick("Content/Make/Down/Pan/Spoon", &HerbalPanel::OnClickSpoon);
	OnClick("Content/Make/Down/Scoop/Scoop", [this] { Run(PourWater(), "water"); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	DragPiece::Bind(At("Content/Make/Down/GrindingBowl/Herb"), [this](Vec2 place) {
		auto bowl = Find<GrinderManager>("Content/Make/Down/GrindingBowl");
		// TakeHerb gives a reference to what is still in the bowl. PutInPan therefore copies the
		// herb before ClearHerb empties it, and a drop that misses the pan leaves the bowl as it
		// was.
		if (auto &herb = bowl->TakeHerb(); herb && PutInPan(*herb, place)) bowl->ClearHerb();
	});
}

void HerbalPanel::AdjustmentUILayout() {
	constexpr double Wide = 1.77;
	// 1920 by 1080 is about 1.78 and counts as wide; 4 by 3 is about 1.33 and counts as narrow.
	bool isNarrow = double(Canvas::ScreenSize().x / Canvas::ScreenSize().y) < Wide;
	At("Content/Make")->SetLocalPos(isNarrow ? Vec2{0, 100} : Vec2{-120, 0});
	At("Content/Backpack/1")->Show(!isNarrow);
	At("Content/Backpack/2")->Show(isNarrow);
	// The path has to be set before InitBackpackContent, which looks up both the list and the
	// entry to clone through it.
	backpack = isNarrow ? "Content/Backpack/2" : "Content/Backpack/1";
	placedFor = Canvas::Size();
	InitBackpackContent();
}

void HerbalPanel::InitBackpackContent() {
	constexpr int Material = 1;
	NodeRef list = At(backpack)->At("Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	for (auto &item : PlayerData::GetbackpackInfo()->PropList) {
		if (item->Type != Material) continue;
		NodeRef entry = Util::CloneObj(At(backpack)->At("Item"), list);
		entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(item->Type, item->ID);
		entry->Find<Text>("Num")->text = AsText(item->Num);
		// Each entry carries its own copy of the herb, so a drop does not depend on the item or
		// the loop that made it.
		DragPiece::Bind(entry, [this, herb = Herb{.id = item->ID}](Vec2 place) { HerbPutIn(herb, place); });
	}
}

bool HerbalPanel::IsNear(Vec2 place, const char *target, float reach) {
	return (place - Vec2(At(target)->WorldPos())).Length() < reach;
}

bool HerbalPanel::PutInPan(const Herb &herb, Vec2 place) {
	constexpr float Reach = 3;
	bool isNear = IsNear(place, "Content/Make/Down/Pan", Reach);
	if (isNear) pan.push_back(herb);
	return isNear;
}

/// The pan is asked first, for it reaches further.
void HerbalPanel::HerbPutIn(const Herb &herb, Vec2 place) {
	constexpr float Reach = 1.2f;
	// PutInPan both tests and adds, so its result decides whether the bowl is asked at all. A
	// place within reach of both goes to the pan alone.
	if (!PutInPan(herb, place) && IsNear(place, "Content/Make/Down/GrindingBowl", Reach))
		Find<GrinderManager>("Content/Make/Down/GrindingBowl")->PutInHerb(herb);
}

void HerbalPanel::Frame() {
	if (placedFor != Canvas::Size()) AdjustmentUILayout();
	bool isNear = Find<GallipotManager>("Content/Make/Map")->ComparisonOverlap();
	Find<UIGray>("Content/Make/Down/Bellows")->GrayPara = isNear ? 0 : 0.6f;
	// At most one of these keys acts in a frame, the earlier branch first. U starts the stirring
	// but, unlike a tap on the spoon, does not end it.
	if (Input::KeyDown(KeyCode::Q))
		Blow();
	else if (Input::KeyDown(KeyCode::W))
		Find<FrameAnimation>("Content/Make/Down/Bellows")->Stop();
	else if (Input::KeyDown(KeyCode::E))
		Run(PourWater(), "water");
	else if (Input::KeyDown(KeyCode::R))
		EndWater();
	else if (Input::KeyDown(KeyCode::U) && !isStirring.Running())
		OnClickSpoon();
}

void HerbalPanel::Blow() {
	constexpr int PicturesASecond = 5;
	auto *open = Pictures::Get("Small/Bellows"), *shut = Pictures::Get("Small/Bellows_2");
	Find<FrameAnimation>("Content/Make/Down/Bellows")->Play({open, shut, open}, 1, PicturesASecond);
}

/// Stirring moves the pot on; another tap lets both rest.
void HerbalPanel::OnClickSpoon() {
	auto pot = Find<GallipotManager>("Content/Make/Map");
	if (isStirring.Running()) {
		// Swing is a task of its own that Stir started, so ending Stir would leave the spoon
		// changing size. Both have to be stopped.
		Stop(isStirring);
		Stop("spoon");
		pot->StopMove();
	} else {
		isStirring = Run(Stir());
		pot->StartMove();
	}
}

Task HerbalPanel::Stir() {
	constexpr Vec2 Right{40, 75}, Left{-50, 75};
	// The four quarters of Swing last one second together, as long as the two strokes below, which
	// keeps size and side in step.
	Run(Swing(), "spoon");
	while (true) {
		co_await Glide(At("Content/Make/Down/Pan/Spoon"), Right, Left, 0.5f);
		co_await Glide(At("Content/Make/Down/Pan/Spoon"), Left, Right, 0.5f);
	}
}

/// The spoon comes nearer on one side of the pan, and goes further away on the other.
Task HerbalPanel::Swing() {
	constexpr float Quarter = 0.25f, Sizes[] = {0.3f, 0.35f, 0.3f, 0.27f};
	NodeRef spoon = At("Content/Make/Down/Pan/Spoon");
	for (size_t i = 0;; i = (i + 1) % std::size(Sizes)) {
		float from = Sizes[i], to = Sizes[(i + 1) % std::size(Sizes)];
		for (float part = 0; part < 1; co_await NextFrame()) {
			// Cut off at 1, so that each quarter ends exactly on its size however long the frame
			// was, and the next begins there without a jump. After 0.27 the index wraps round to
			// 0.3.
			part = std::min(part + Clock::Step() / Quarter, 1.0f);
			float size = from + (to - from) * part;
			spoon->scale = {size, size, 1};
		}
	}
}

/// The scoop tips, and water runs while it does.
Task HerbalPanel::PourWater() {
	NodeRef scoop = At("Content/Make/Down/Scoop/Scoop"), water = At("Content/Make/Down/Scoop/Water");
	// Three moves of one second in all: to 5 degrees in 0.1 s, on to 25 in 0.4 s, and back to 0 in
	// 0.5 s. Water shows during the second alone, as its target is the one above 20.
	for (auto [angle, seconds] : {std::pair{5.0f, 0.1f}, {25.0f, 0.4f}, {0.0f, 0.5f}}) {
		float from = scoop->angles.z;
		water->Show(angle > 20);
		for (float part = 0; part < 1;) {
			part = std::min(part + Clock::Step() / seconds, 1.0f);
			scoop->angles.z = from + (angle - from) * part;
			water->SetLocalPos(WaterBelow(scoop->angles.z));
			co_await NextFrame();
		}
	}
}

/// Where the water hangs from the lip of a scoop that is tipped so far.
Vec2 HerbalPanel::WaterBelow(float angle) {
	constexpr Vec2 Lip{-39, 10};
	constexpr float HalfItsLength = 35;
	// The lip is turned about the scoop's origin, and the water's middle lies half its length
	// below it. Level, that gives (-39, -25); at 25 degrees, about (-39.6, -42.4).
	float turn = angle * std::numbers::pi_v<float> / 180;
	return {Lip.x * std::cos(turn) - Lip.y * std::sin(turn),
	        Lip.x * std::sin(turn) + Lip.y * std::cos(turn) - HalfItsLength};
}

void HerbalPanel::EndWater() {
	// A stopped task does not finish its last move, so the water is hidden and the scoop levelled
	// by hand. The task goes first, or it could tip the scoop again.
	Stop("water");
	At("Content/Make/Down/Scoop/Water")->Show(false);
	At("Content/Make/Down/Scoop/Scoop")->angles.z = 0;
}

} // namespace Herb
