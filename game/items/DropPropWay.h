#pragma once

/// How something was gained.
enum class DropPropWay { 其他, 商品购买, 打捞, 兑换获取, 捕捉, 服务端补发, 游戏内直接掉落, 月卡, 春节兑换 };
