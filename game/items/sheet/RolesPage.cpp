#include "game/items/sheet/RolesPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/app/TimeFormat.h"
#include "game/app/Util.h"
#include "game/items/PropInfoPanel.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/HeroInfo.h"
#include "tables/role_def.h"

static std::string Word(int id) { return DescFormat::GetWorldStockDesc(id); }

static bool IsOwned(const CSV::role_def &role) {
	return role.initial_role_is_open() == 1 || Util::ArrayContain(FileSaveData::Me->GProperty.RoleList, role.id());
}

void RolesPage::Created() {
	OnClick("Content/BG/3/Right/Use", &RolesPage::OnClickRoleUse);
	OnClick("Content/BG/3/Right/AttribInfoBtn", &RolesPage::OnClickRoleInfo);
}

void RolesPage::InitRoleUI() {
	InitRoleLeft();
	InitRoleRight();
}

void RolesPage::InitRoleLeft() {
	NodeRef list = At("Content/BG/3/Left/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const auto &role : CSV::role_def::ms_table) {
		int id = role.id();
		if (ClickIndex == 0) ClickIndex = id;
		NodeRef item = PanelUtil::CloneObj(At("Content/BG/3/Left/Item"), list);
		item->name = AsText(id);
		item->Find<Image>("")->sprite = LoadSprite::GetCommen(id == ClickIndex ? "ShopClick_2" : "ShopClick_1");
		item->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadSquare(id);
		bool isPresent = id == PlayerData::GetHero()->ID;
		item->Find<Text>("Name")->text = DescFormat::GetDesc(role.role_name()) + (isPresent ? Word(1618) : "");
		item->Find<Text>("Job")->text = DescFormat::GetDesc(role.role_career());
		item->At("Lock")->Show(!IsOwned(role));
		item->Find<Button>("")->click.Add([this, id] { OnClickRoleItem(id); });
	}
}

void RolesPage::InitRoleRight() {
	auto *role = CSV::role_def::Find(ClickIndex);
	if (!role) return;
	const std::pair<const char *, std::string> texts[] = {
	    {"Name", DescFormat::GetDesc(role->role_name())},
	    {"Sex", Word(73) + Word(45) + Word(role->sex_id() + 83)},
	    {"Info/1", Word(583)},
	    {"Info/2", DescFormat::GetDesc(role->role_desc())},
	    {"Info/3", Word(584)},
	    {"Info/4", DescFormat::GetDesc(role->special_skill_desc())},
	    {"AttribInfoBtn/Text", Word(418)},
	    {"Text", Word(1619)},
	    {"Use/Text", Word(IsOwned(*role) ? 1615 : 464)},
	};
	NodeRef right = At("Content/BG/3/Right");
	for (auto &[place, text] : texts) right->Find<Text>(place)->text = text;
	right->Find<Image>("Icon")->sprite = LoadSprite::GetRoleBody(ClickIndex);
}

void RolesPage::OnClickRoleItem(int role) {
	ClickIndex = role;
	InitRoleUI();
}

void RolesPage::OnClickRoleUse() {
	constexpr int Pause = 300; // seconds between two changes
	HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Find(ClickIndex);
	if (!role) return;
	if (ClickIndex == hero.ID) return GameHintPanel::InitSuspension(Word(1616));
	if (!IsOwned(*role)) {
		LoadPanel::AddPanel("ShopPanel");
		if (ShopPanel::Me) ShopPanel::Me->Init(2, 5, 0);
		return;
	}
	double now = TimeFormat::GetNowSecondsTime();
	if (hero.ChangeRoleTime != "0" && now - ReadDouble(hero.ChangeRoleTime).value_or(0) <= Pause)
		return GameHintPanel::InitSuspension(Word(1620));
	hero.ID = ClickIndex;
	hero.ChangeRoleTime = AsText(now);
	InitRoleUI();
	GameHintPanel::InitSuspension(Word(1617));
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ResetIcon();
}

void RolesPage::OnClickRoleInfo() { PropInfoPanel::Show(PropType::Role, ClickIndex, 1); }
