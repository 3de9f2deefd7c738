#include "game/ui/pictures/ScratchCard.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/save/files/GameFilePath.h"

COMPONENT_NAME(ScratchCard)

static constexpr int Shrink = 10; ///< of the picture that is kept

std::string ScratchCard::File() const {
	return GameFilePath::GetfilePath(Format("FogWay/{0}.png", node->Find<Image>("")->sprite->OwnName()), true);
}

bool ScratchCard::Restore() {
	if (isRestored || !Prepare()) return texRender != nullptr;
	isRestored = true;
	auto bytes = Files::Read(File());
	auto kept = bytes ? Bitmap::FromPng(*bytes) : std::nullopt;
	if (!kept || kept->width < 1 || kept->height < 1) return true;
	for (int x = 0; x < texRender->Width(); x++)
		for (int y = 0; y < texRender->Height(); y++) {
			int top = texRender->Height() - 1 - y; // the kept one begins with its top row
			Pixel pixel = texRender->Get(x, y);
			uint8_t left = kept->At(x * kept->width / texRender->Width(), top * kept->height / texRender->Height()).a;
			if (left >= pixel.a) continue;
			pixel.a = left;
			texRender->Put(x, y, pixel);
		}
	return true;
}

void ScratchCard::Erase(Vec3 world) {
	constexpr float Edge = 0.45f; // share of the way from the middle that is soft
	if (!Restore()) return;
	PicturePoint middle = ToPicture(world);
	for (int x = -brush; x < brush; x++)
		for (int y = -brush; y < brush; y++) {
			float way = Vec2{float(x), float(y)}.Length() / float(brush);
			auto left = uint8_t(255 * std::clamp((way - 1 + Edge) / Edge, 0.0f, 1.0f));
			Pixel pixel = texRender->Get(middle.X + x, middle.Y + y);
			if (left >= pixel.a) continue;
			pixel.a = left;
			texRender->Put(middle.X + x, middle.Y + y, pixel);
		}
}

void ScratchCard::Save() {
	if (!Restore()) return;
	// Each waits for the one before it, so that the newest is the last to be written.
	writing = Background([before = writing, picture = texRender->Pixels(), file = File()] {
		if (before) before->Wait();
		Files::Write(file, picture.Scaled(picture.width / Shrink, picture.height / Shrink).Png());
	});
}
