#pragma once

/// What a fight on a map belongs to. That decides where its rewards come from, and what winning and losing mean.
enum class FightType : int {
	迷失之地挑战,     ///< a camp of the Lost Land
	迷失之地Boss,     ///< an event of the Lost Land
	帮工每日Boss,     ///< the handymen's boss of the day
	帮工巨型Boss,     ///< their giant boss
	帮工试炼Boss,     ///< their trial
	地图元件,         ///< a widget on a map: a fight of the story
	家园试炼,         ///< the trial of the egg
	陷阱Boss,         ///< what guards a catch in a snare
	伙伴追捕,         ///< the chase after a pet that ran
	迷失之地格子解锁, ///< what guards a cell of the Lost Land
	科技迷城事件,     ///< met while mining
	活动挑战,         ///< a festival's challenge
	任务串,           ///< a task of an exploration map
	其他,             ///< herds, bosses, the crypt, and whatever is met on the way
};
