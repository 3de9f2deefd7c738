/*
 * Draws the player's island figures onto a picture and hands it to the share panel. Show has
 * Written render two blocks of text into textures, lays them as watermarks over a copy of the
 * background, and lets CreateShareImage make the final texture. That goes to ShareImagePanel in a
 * sprite, along with the file that belongs to the same name.
 */
#include "game/modes/islands/map/IslandsShare.h"

#include "engine/base/Texts.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"
#include "game/app/Words.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/save/FileSaveData.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/shop/sharing/pictures/ShareImagePanel.h"
#include "game/shop/sharing/pictures/TextToImageConverter.h"
#include "game/ui/LoadPanel.h"
#include "game/units/hero/HeroName.h"

namespace IslandsPlunder {

static std::shared_ptr<Texture> Written(std::string text, Vec2 box, float size, float lineGap, Align align) {
	TextStyle style{.size = size, .color = {1, 1, 1, 1}, .align = align, .lineGap = lineGap};
	return TextToImageConverter{std::move(text), style, box}.ToImage();
}

void IslandsShare::Show() {
	enum : int { Place = 1317, Score = 2938, Taken = 2939, Holder = 2940 };
	constexpr const char *Name = "island";
	auto &state = *IslandsPlunder::Instance;
	const LoadRankInfo &list = Ranking::Of(RankLists::Islands);
	auto part = [](int heading, const std::string &what) {
		return Format("<size=35>{0}</size>\n{1}", Word(heading), what);
	};
	std::string figures =
	    part(Score, AsText(state.userIslandInfo.score)) + "\n" + part(Taken, AsText(state.occupyIslandTimes));
	// The place goes on top, and only when GetRankListTime is above 0; otherwise the picture
	// carries two figures instead of three.
	if (list.GetRankListTime > 0) figures = part(Place, Ranking::MyPlace(list)) + "\n" + figures;

	// The watermarks are drawn into the texture itself, so they go onto a copy. Without it the
	// background that Pictures hands out would keep the figures of this call.
	auto picture = Pictures::Get("ShareImage/IslandsShare")->texture->Copy();
	SharingModule::AddWatermark(picture, *Written(figures, {300, 430}, 30, 1.4f, Align::MiddleCenter), 143, 225);
	SharingModule::AddWatermark(
	    picture,
	    *Written(Word(Holder) + Word(Words::Colon) + NameInLanguage(list.MyName), {550, 100}, 35, 1, Align::LowerLeft),
	    50, 50);
	auto sprite = std::make_shared<Sprite>();
	sprite->texture = SharingModule::CreateShareImage(picture, FileSaveData::Me->Platform, Name);
	if (auto panel = Open<ShareImagePanel>()) panel->Init(std::move(sprite), SharingModule::FileOf(Name));
}

} // namespace IslandsPlunder
