#include "game/world/places/spectrum/SpectrumPanel.h"

#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/readers/Reading.h"
#include "game/ui/Toast.h"
#include "game/world/places/Places.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "tables/moire_def.h"

COMPONENT_NAME(SpectrumPanel)

namespace {
constexpr auto Picture = "Scroll View/Viewport/Content/Image";
constexpr int Tangle = 101; ///< a picture
enum : int { HelpLook = 891, HelpCount = 892, HelpOpen = 893, NoDecoder = 981, DecodedAlready = 1054 };
} // namespace

void SpectrumPanel::Created() {
	ClosesOn({"Ret"});
	OnTap("DecodeBtn", [this] { OnClickDecodeBtn(); });
	OnTap("HelpBtn", [this] { At("HelpHintUI")->Show(true); });
	OnTap("HelpHintUI/True", [this] { At("HelpHintUI")->Show(false); });
	SetText("HelpHintUI/Desc", Reading::Lines({HelpLook, HelpCount, HelpOpen}));
	SetPicture(Picture, LoadSprite::GetMoire(Tangle));
	LinkSliders();
}

void SpectrumPanel::FirstFrame() { Find<Scroll>("Scroll View")->SetPosition({0.5f, 0.5f}); }

void SpectrumPanel::LinkSliders() {
	auto view = Find<Scroll>("Scroll View");
	auto across = Find<Slider>("LeftToRightSlider"), down = Find<Slider>("TopToBottonSlider");
	auto follow = [=](float) { view->SetPosition({across->Value(), 1 - down->Value()}); };
	across->changed.Add(follow);
	down->changed.Add(follow);
	view->moved.Add([=](Vec2 position) {
		across->SetQuiet(position.x);
		down->SetQuiet(1 - position.y);
	});
}

void SpectrumPanel::OnClickDecodeBtn() {
	if (!Places::Owns(SpectrumRiddle::Decoder)) return Toast(NoDecoder);
	if (At("MapDecode")->Shown()) return Toast(DecodedAlready);
	auto *row = SpectrumRiddle::Variant();
	if (!row) return;
	At("MapDecode")->Show(true);
	SetPicture(Picture, LoadSprite::GetMoire(row->picture_res_id()));
}
