/*
 * Shows a picture in a scroll view that two sliders move, and swaps the tangle for the real
 * picture on decoding. Created asks the derived screen for its help; a click on DecodeBtn asks it
 * for the row and then calls Decoded. The shown MapDecode node is the only mark that this has
 * happened; nothing is saved here.
 */
#include "game/world/places/spectrum/SpectrumView.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/places/Places.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "tables/moire_def.h"

namespace {
constexpr auto Picture = "Scroll View/Viewport/Content/Image";
constexpr int Tangle = 101; ///< a picture
constexpr int DecodedAlready = 1054;
} // namespace

void SpectrumView::Created() {
	ClosesOn({"Ret"});
	OnClick("DecodeBtn", [this] { OnClickDecodeBtn(); });
	OnClick("HelpBtn", [this] { At("HelpHintUI")->Show(true); });
	OnClick("HelpHintUI/True", [this] { At("HelpHintUI")->Show(false); });
	SetText("HelpHintUI/Desc", Help());
	SetPicture(Picture, LoadSprite::GetMoire(Tangle));
	LinkSliders();
}

void SpectrumView::FirstFrame() {
	Scene::Arrange(); // until then the picture has no size
	Find<Scroll>("Scroll View")->SetPosition({0.5f, 0.5f});
}

int SpectrumView::NoDecoder() const {
	constexpr int FromTheWorkDesk = 981;
	return FromTheWorkDesk;
}

void SpectrumView::LinkSliders() {
	auto view = Find<Scroll>("Scroll View");
	auto across = Find<Slider>("LeftToRightSlider"), down = Find<Slider>("TopToBottonSlider");
	// The vertical axis is turned round: a slider at 0.2 puts the view at 0.8, and a view at 0.8
	// puts the slider back at 0.2.
	auto follow = [=](float) { view->SetPosition({across->Value(), 1 - down->Value()}); };
	across->changed.Add(follow);
	down->changed.Add(follow);
	view->moved.Add([=](Vec2 position) {
		// Set quietly, since a change passed on to `follow` would move the view again.
		across->SetQuiet(position.x);
		down->SetQuiet(1 - position.y);
	});
}

void SpectrumView::OnClickDecodeBtn() {
	if (!Places::Owns(SpectrumRiddle::Decoder)) return Toast(NoDecoder());
	if (At("MapDecode")->Shown()) return Toast(DecodedAlready);
	auto *row = Variant();
	if (!row) return;
	At("MapDecode")->Show(true);
	ShowAsReady(At("DecodeBtn"), false);
	SetPicture(Picture, LoadSprite::GetMoire(row->picture_res_id()));
	Decoded();
}
