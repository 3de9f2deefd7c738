/*
 * Keeps the dirt as a texture whose alpha is 0 where it is clean and 255 where it is dirty. Init
 * rebuilds it from the sprite and the saved spots; after that Wipe or Knock chooses new spots,
 * Note records each once, and Erase clears its pixels. UpdateProgress turns the count into
 * ScrapePara and ends the cleaning when that passes CleanEnough. MaxScrapePara, which the owner
 * raises, limits how far the spots may go.
 */
#include "game/world/riddles/pages/DustCleanUp.h"

#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/media/BezierUtils.h"
#include "game/world/scenes/MapWidgetNature.h"

#include <algorithm>
#include <array>

COMPONENT_NAME(DustCleanUp)

namespace {

constexpr int Radius = 30;       ///< of a spot, in pixels of the dirt
constexpr float LeastWay = 0.2f; ///< pixels of the screen that count as a movement
constexpr double CleanEnough = 0.99, LastKnock = 0.95;

/// How far a spot reaches to each side, by the distance of a row from its middle.
constexpr auto HalfWidths = [] {
	std::array<int, Radius + 1> half{};
	for (int dy = 0; dy <= Radius; dy++)
		while ((half[dy] + 1) * (half[dy] + 1) + dy * dy <= Radius * Radius) half[dy]++;
	return half;
}();

// X fills the upper 32 bits and Y the lower. Spots may lie a little outside the picture, and the
// step through uint32_t keeps the sign of a negative Y out of X's half.
int64_t KeyOf(PicturePoint point) { return int64_t(uint64_t(uint32_t(point.X)) << 32 | uint32_t(point.Y)); }

} // namespace

void DustCleanUp::Init(PuzzleProgress &progress, std::function<void()> portion, std::function<void()> finish,
                       ActionType actionType) {
	scrapeProgress = &progress;
	ConsumableMaterialCallback = std::move(portion);
	FinishCallBack = std::move(finish);
	this->actionType = actionType;
	startDraw = twoPoints = false;
	// A picture finished earlier stays hidden, and no texture is built for it.
	node->Show(progress.ScrapePara < 1);
	if (node->Shown()) Reset();
}

template<class Clear> void DustCleanUp::EachRow(PicturePoint middle, Clear clear) const {
	if (middle.X < -Radius || middle.X > width + Radius || middle.Y < -Radius || middle.Y > height + Radius) return;
	// The last row and column are left out: a spot reaches from 30 before its middle to 29 behind
	// it, so at most 60 by 60 pixels.
	for (int y = std::max(middle.Y - Radius, 0); y < std::min(middle.Y + Radius, height); y++) {
		int half = HalfWidths[std::abs(y - middle.Y)];
		int from = std::max(middle.X - half, 0), to = std::min({middle.X + half + 1, middle.X + Radius, width});
		if (from < to) clear(y, from, to);
	}
}

/// The saved spots are marked first and taken off in one pass, however often they overlap.
void DustCleanUp::Reset() {
	auto image = node->Find<Image>("");
	width = std::max(1, int(image->sprite->Size().x));
	height = std::max(1, int(image->sprite->Size().y));
	Bitmap dirt = image->sprite->texture->Pixels().Scaled(width, height);

	std::vector<char> wiped(dirt.pixels.size());
	spots.clear();
	for (PicturePoint point : scrapeProgress->ScrapePoint) {
		spots.insert(KeyOf(point));
		EachRow(point, [&](int y, int from, int to) {
			// The bitmap's rows run against y: at a height of 100, y 0 is row 99.
			std::fill_n(&wiped[size_t(height - 1 - y) * width + from], to - from, 1);
		});
	}
	TransparentPointNum = scrapeProgress->InitialPara = 0;
	for (size_t i = 0; i < wiped.size(); i++) {
		uint8_t &alpha = dirt.pixels[i].a;
		// Pixels that are clear in the sprite itself are counted apart, so they never pass for
		// cleaned ones. Half-clear pixels become full dirt.
		scrapeProgress->InitialPara += alpha == 0;
		TransparentPointNum += alpha != 0 && wiped[i];
		alpha = alpha == 0 || wiped[i] ? 0 : 255;
	}

	texRender = std::make_shared<Texture>(std::move(dirt));
	if (!image->material) image->material = std::make_shared<Material>();
	image->material->values["_RendTex"] = texRender;
	UpdateProgress(false);
}

bool DustCleanUp::Note(PicturePoint middle) {
	if (!spots.insert(KeyOf(middle)).second) return false;
	scrapeProgress->ScrapePoint.push_back(middle);
	return true;
}

void DustCleanUp::Erase(PicturePoint middle) {
	EachRow(middle, [&](int y, int from, int to) {
		for (int x = from; x < to; x++) {
			Pixel pixel = texRender->Get(x, y);
			// Spots overlap, and a pixel must be counted only once.
			if (pixel.a == 0) continue;
			pixel.a = 0;
			texRender->Put(x, y, pixel);
			TransparentPointNum++;
		}
	});
	UpdateProgress(false);
}

void DustCleanUp::UpdateProgress(bool isAllPaid) {
	int dirty = width * height - scrapeProgress->InitialPara;
	// With 10000 pixels, 2000 of them clear from the start, 8000 are dirty: 7920 cleaned give
	// 0.99, which is not enough, and 7921 end it. A picture without dirt counts as clean.
	scrapeProgress->ScrapePara = dirty > 0 && !isAllPaid ? double(TransparentPointNum) / dirty : 1;
	if (scrapeProgress->ScrapePara <= CleanEnough) return;
	scrapeProgress->ScrapePara = 1;
	// The spots are no longer needed, as a ScrapePara of 1 is enough for Init to hide the dirt.
	scrapeProgress->ScrapePoint.clear();
	node->Show(false);
	FinishCallBack();
}

void DustCleanUp::Knock() {
	// Chance would take long to hit the last bits of dirt, so once 0.95 is paid for the rest goes
	// at once.
	if (scrapeProgress->MaxScrapePara >= LastKnock) return UpdateProgress(true);
	// The number of tries is limited because a spot drawn twice clears nothing.
	for (int tries = width * height; tries > 0 && scrapeProgress->MaxScrapePara > scrapeProgress->ScrapePara; tries--)
		if (PicturePoint spot{Random::Range(0, width), Random::Range(0, height)}; Note(spot)) Erase(spot);
}

// Wiping

PicturePoint DustCleanUp::VectorTransfer(Vec2 screen) const {
	Vec2 place = node->ToWorld().Inverse().Apply(Canvas::ToWorld(screen));
	// The local place is measured from the middle of the picture, the pixels from its corner: at a
	// width of 200, x -100 becomes 0.
	return {Truncate(place.x) + width / 2, Truncate(place.y) + height / 2};
}

void DustCleanUp::Frame() {
	if (!texRender || actionType != ActionType::擦拭) return;
	if (Input::Down()) {
		// A finger on a dialog above the page wipes nothing.
		NodeRef touched = Input::HitTop(Input::Pointer());
		startDraw = touched && touched->Inside(*node->Parent());
		penultPos = Input::Pointer();
	}
	if (startDraw && Input::Held()) Wipe(Input::Pointer());
	if (!Input::Held()) startDraw = twoPoints = false;
}

void DustCleanUp::Wipe(Vec2 finger) {
	float way = Distance(lastPos, finger);
	// The first point over the picture only marks where the stroke starts; dirt goes from the next
	// real movement on.
	if (!twoPoints || way <= LeastWay) {
		PicturePoint point = VectorTransfer(finger);
		if (point.X < 0 || point.X > width || point.Y < 0 || point.Y > height) return;
		twoPoints = true;
		lastPos = finger;
		return;
	}
	// The curve's points lie twice as far apart at its end as on average; a quick finger must leave no gaps there.
	auto stroke = BezierUtils::GetCubicBeizerList(lastPos, penultPos, finger, std::max(1, int(2 * way / Radius)));
	// With the start in front, the last point but one exists even if the curve has a single point.
	stroke.insert(stroke.begin(), lastPos);
	for (Vec2 place : stroke)
		if (!WipeAt(VectorTransfer(place))) break;
	lastPos = finger;
	// It bends the next curve, so that the strokes join without a corner.
	penultPos = stroke[stroke.size() - 2];
}

/// Whether the stroke may go on.
bool DustCleanUp::WipeAt(PicturePoint point) {
	bool isBeside =
	    point.X + Radius < 0 || point.Y + Radius < 0 || point.X - Radius > width || point.Y - Radius > height;
	// Such a spot costs nothing, and the stroke goes on past it.
	if (isBeside || spots.contains(KeyOf(point))) return true;
	auto isPaid = [&] { return scrapeProgress->MaxScrapePara > double(TransparentPointNum) / (width * height); };
	// One portion is asked for, then the test is repeated; if it still fails, the stroke stops
	// here.
	if (!isPaid()) ConsumableMaterialCallback();
	if (!isPaid()) return false;
	Note(point);
	Erase(point);
	return scrapeProgress->ScrapePara < 1;
}
