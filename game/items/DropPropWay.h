#pragma once

/// How something was gained. What only comes back (退还) is no gain for tasks that count these.
enum class DropPropWay { 其他, 商品购买, 打捞, 兑换获取, 捕捉, 服务端补发, 游戏内直接掉落, 月卡, 春节兑换, 退还 };
