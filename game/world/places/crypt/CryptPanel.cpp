/*
 * Fills in what both crypt screens share, from the crypt's table row and HangUpModule. The derived
 * panel calls ShowStorey() and must have widgets under the paths used here.
 */
#include "game/world/places/crypt/CryptPanel.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "tables/cave_content_def.h"
#include "tables/monster_def.h"
#include "tables/system_chapter2_def.h"

namespace {
enum : int { Deepest = 824, Storey = 825, Guardian = 826, ShowAttributes = 827 };
}

void CryptPanel::ShowStorey() {
	SetWord("Info/LimitLv/Text", Deepest);
	SetWord("Info/NowLv/Text", Storey);
	SetWord("Info/MonsterInfo/Text", Guardian);
	SetWord("Info/LookAttrib/Text", ShowAttributes);
	if (auto *crypt = CSV::system_chapter2_def::Get(Places::Crypt)) {
		SetDesc("Title", crypt->name());
		SetDesc("Desc", crypt->desc());
	}
	SetText("Info/LimitLv/Num", AsText(HangUpModule::Deepest()));
	SetText("Info/NowLv/Num", AsText(HangUpModule::GetNowLv()));
	auto *storey = HangUpModule::Storey();
	// Without a storey or its monster, name and picture stay as they are.
	if (auto *guardian = storey ? CSV::monster_def::Get(storey->monster_id()) : nullptr) {
		SetDesc("Info/MonsterInfo/Num", guardian->monster_name());
		SetPicture("MonsterInfo/Icon", LoadSprite::GetUnitPicture(guardian->res_id()));
	}
	// The guardian is made at the tap, so it fits the storey the hero is on by then.
	OnClick("Info/LookAttrib", [] {
		auto guardian = HangUpModule::CreateGuardian();
		// The empty Ref keeps the info panel from being opened when there is no guardian.
		if (auto info = guardian ? Open<PropInfoPanel>() : Ref<PropInfoPanel>()) info->InitMonster(guardian);
	});
}
