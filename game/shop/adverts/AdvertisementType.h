#pragma once

/// What the player can get by watching an advert, by sharing or for diamonds.
enum class AdvertisementType : int {
	精神不足 = 1,               ///< vigour
	饱食不足 = 2,               ///< food
	斧头损坏 = 3,               ///< a mended axe
	十字镐损坏 = 4,             ///< a mended pickaxe
	镰刀损害 = 5,               ///< a mended sickle
	陷阱加速 = 6,               ///< a snare that catches something sooner
	家园试炼加速 = 7,           ///< an egg that hatches sooner
	帮工加速 = 8,               ///< a handyman who is back sooner
	帮工试炼加速 = 9,           ///< the handymen's next trial sooner
	修复防御设施 = 10,          ///< mended defences of the home
	治疗家园宠物 = 11,          ///< healed defenders
	入侵时间加速 = 12,          ///< an invasion that comes sooner
	装甲修复加速 = 13,          ///< armour that is mended sooner
	科技研究加速 = 14,          ///< research that is done sooner
	挖掘战斗事件CD加速 = 15,    ///< the next try at a fight in the pit sooner
	派遣资源快速领取 = 16,      ///< what somebody was sent for, at once; unused
	元件加速 = 17,              ///< a map element that is back sooner
	伙伴饱食 = 18,              ///< food for a companion that is too hungry to fight or travel
	补充斧头 = 19,              ///< an axe
	补充十字镐 = 20,            ///< a pickaxe
	补充镰刀 = 21,              ///< a sickle
	解迷证据块提示 = 22,        ///< a hint for the blocks of evidence
	伙伴口粮不足 = 23,          ///< food for one that is to be fed when there is no feed
	三消道具 = 24,              ///< a tool for the triple tiles, or more room
	三消复活 = 25,              ///< a way on there when the rack is full
	三消重置 = 26,              ///< another deal there
	维修金字塔加速 = 27,        ///< a place of the pyramid that is mended sooner
	新副本精神不足 = 28,        ///< vigour on an exploration map
	新副本饱食不足 = 29,        ///< food there
	新副本体力不足 = 30,        ///< stamina there; unused
	恢复损失最大生命值 = 31,    ///< max health that deaths have cost
	每日商店刷新 = 32,          ///< other goods of the day
	每周商店刷新 = 33,          ///< other goods of the week
	补充木杆 = 34,              ///< a pole
	找不同提示 = 35,            ///< a hint where something has to be found
	小游戏时间延长 = 36,        ///< more time in a small game
	小游戏轮盘 = 37,            ///< another spin of a wheel
	每日任务双倍 = 38,          ///< a larger reward for tasks of the day
	每周任务双倍 = 39,          ///< a larger reward for tasks of the week
	博物馆产出加速 = 40,        ///< a full machine of the museum
	属性获取 = 100,             ///< a step on the track of adverts
	属性药剂 = 101,             ///< medicine
	猫头鹰 = 102,               ///< a gift of the owl's
	任务攻略 = 103,             ///< how an achievement is reached
	建筑修复 = 104,             ///< a mended building
	帮工试炼Boss冷却加速 = 105, ///< the handymen's next trial at once
	帮工巨型Boss挑战道具 = 106, ///< a ticket for their giant boss
	火山岛葡萄种植加速 = 107,   ///< grapes that are ripe sooner
	无 = 108,                   ///< none of these
};
