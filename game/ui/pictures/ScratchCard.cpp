#include "game/ui/pictures/ScratchCard.h"

#include "engine/base/Global.h"
#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <cmath>
#include <optional>

COMPONENT_NAME(ScratchCard)

static constexpr int Shrink = 10; ///< of the picture that is kept

/// The newest of all cards: whoever has left a map may be back on it before its picture is written.
static Global<std::optional<Job<void>>> writing;

static std::string KeptIn(int slot, std::string_view picture) {
	return GameFilePath::GetfilePath(Format("{0}/FogWay-{1}.png", slot, picture), true);
}

/// Earlier versions kept one for all games of the device. Each gets its own copy.
static void ShareOut(std::string_view picture) {
	std::string common = GameFilePath::GetfilePath(Format("FogWay/{0}.png", picture));
	auto bytes = Files::Exists(common) ? Files::Read(common) : std::nullopt;
	if (!bytes) return;
	const FileSaveData &device = *FileSaveData::Me;
	bool isShared = true;
	for (int slot = 0; slot < int(device.FileList.size()); slot++)
		if (device.IsUsed(slot) && !Files::Exists(KeptIn(slot, picture)))
			isShared = Files::Write(KeptIn(slot, picture), *bytes) && isShared;
	if (isShared) Files::Remove(common);
}

std::string ScratchCard::FileOf(std::string_view picture) {
	ShareOut(picture);
	return KeptIn(FileSaveData::Me->ReadSaveID, picture);
}

std::string ScratchCard::File() const { return FileOf(node->Find<Image>("")->sprite->OwnName()); }

void ScratchCard::Forget(std::string_view picture) {
	if (*writing) (*writing)->Wait();
	Files::Remove(FileOf(picture));
}

/// The opacity at a place in a picture, evenly between the middles of its pixels.
static uint8_t AlphaAt(const Bitmap &picture, Vec2 place) {
	auto alpha = [&](int x, int y) {
		return float(picture.At(std::clamp(x, 0, picture.width - 1), std::clamp(y, 0, picture.height - 1)).a);
	};
	int x = int(std::floor(place.x - 0.5f)), y = int(std::floor(place.y - 0.5f));
	float right = place.x - 0.5f - float(x), down = place.y - 0.5f - float(y);
	return uint8_t(std::lerp(std::lerp(alpha(x, y), alpha(x + 1, y), right),
	                         std::lerp(alpha(x, y + 1), alpha(x + 1, y + 1), right), down));
}

bool ScratchCard::Restore() {
	if (isRestored || !Prepare()) return texRender != nullptr;
	isRestored = true;
	int width = texRender->Width(), height = texRender->Height();
	kept = texRender->Pixels().Scaled(std::max(1, width / Shrink), std::max(1, height / Shrink));
	auto bytes = Files::Read(File());
	auto before = bytes ? Bitmap::FromPng(*bytes) : std::nullopt;
	if (!before || before->width < 1 || before->height < 1) return true;
	kept = std::move(*before);
	for (int x = 0; x < width; x++)
		for (int y = 0; y < height; y++) Lower(x, y, AlphaAt(kept, ToKept({float(x) + 0.5f, float(y) + 0.5f})));
	return true;
}

/// The kept one begins with its top row.
Vec2 ScratchCard::ToKept(Vec2 place) const {
	return {place.x * float(kept.width) / float(texRender->Width()),
	        float(kept.height) - place.y * float(kept.height) / float(texRender->Height())};
}

void ScratchCard::Lower(int x, int y, uint8_t left) {
	Pixel pixel = texRender->Get(x, y);
	if (left >= pixel.a) return;
	pixel.a = left;
	texRender->Put(x, y, pixel);
}

/// What a spot leaves, so many units from its middle.
uint8_t ScratchCard::LeftAt(Vec2 way) const {
	constexpr float Edge = 0.45f; // share of the way from the middle that is soft
	return uint8_t(255 * std::clamp((way.Length() / float(brush) - 1 + Edge) / Edge, 0.0f, 1.0f));
}

/// Both pictures are wiped: one that is made from the other again and again would blur.
void ScratchCard::Erase(Vec3 world) {
	if (!Restore()) return;
	PicturePoint middle = ToPicture(world);
	for (int x = -brush; x < brush; x++)
		for (int y = -brush; y < brush; y++)
			Lower(middle.X + x, middle.Y + y, LeftAt({float(x), float(y)}));

	Vec2 spot = ToKept({float(middle.X), float(middle.Y)});
	Vec2 pixel{float(texRender->Width()) / float(kept.width), float(texRender->Height()) / float(kept.height)};
	for (int x = 0; x < kept.width; x++)
		for (int y = 0; y < kept.height; y++) {
			Vec2 way{(float(x) + 0.5f - spot.x) * pixel.x, (float(y) + 0.5f - spot.y) * pixel.y};
			kept.At(x, y).a = std::min(kept.At(x, y).a, LeftAt(way));
		}
}

void ScratchCard::Save() {
	if (!Restore()) return;
	// Each waits for the one before it, so that the newest is the last to be written.
	*writing = Background([before = *writing, picture = kept, file = File()] {
		if (before) before->Wait();
		Files::Write(file, picture.Png());
	});
}
