// Enumerations for windows and popups.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(WindowState, Hidden = 0, Appear = 1, Shown = 2, Disappear = 3, Suspended = 4)
NAMED_ENUM(StartAnimType, NoAnim = 0, ScaleUp = 1, FromLeft = 2, FromRight = 3, FromTop = 4, FromDown = 5,
           RotateScaleUp = 6, EventStartShow = 7, FadeUp = 8)
NAMED_ENUM(EndAnimType, NoAnim = 0, ScaleDown = 1, ToLeft = 2, ToRight = 3, ToTop = 4, ToDown = 5,
           FadeDown = 6)

// The bundle that a window's template is in.
NAMED_ENUM(WindowContentType, Embedded = 0, Room = 1, Kitchen = 2, EmbeddedOptional = 3, RoomOptional = 4)

// The moments at which a popup may open by itself.
NAMED_ENUM_AS(PopupEventType, .Flags(), None = 0, SceneOpen = 1, WindowsClosed = 2, ByEvent = 4, All = 7)
// Of several popups that are due, the one with the highest sum of severity and priority opens first.
NAMED_ENUM(PopupSeverity, Lowest = 0, Low = 1000, Normal = 10000, Important = 100000, Mandatory = 1000000,
           Maximum = 10000000)
NAMED_ENUM(PopupPriority, UpgradeRecommendation = 100, UpgradeDelivery = 150, RateDialog = 200,
           LoginPromo = 225, GenericEventAnnouncement = 250, DailyReward = 275, NewsLetter = 300,
           Dialog = 400, SpecialOffer = 500, Cooking = 530, NoAdsPack = 540, StarterPack = 550,
           ImportantEventAnnouncement = 555, GenericEventReward = 560, ImportantEventReward = 570,
           TaskReward = 600, InboxImportant = 750, LoginResult = 800, PurchaseResult = 810,
           ConsolationReward = 900)

}  // namespace Zadodir
