#include "game/units/hero/HeroName.h"

#include "game/app/text/DescFormat.h"
#include "game/units/HeroInfo.h"
#include "tables/role_def.h"

std::string HeroName(const HeroInfo &hero) {
	if (!hero.nickName.empty()) return hero.nickName;
	auto *role = CSV::role_def::Find(hero.ID);
	return role ? DescFormat::GetDesc(role->role_name()) : "";
}
