#pragma once

// The footer's buttons, from left to right.
enum class FooterButton { Home = 1, Adventure, Land, Summon, Market };
