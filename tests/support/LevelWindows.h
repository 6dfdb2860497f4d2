// Small versions of the windows that belong to a level.
#pragma once

#include <string>
#include <vector>

#include "tests/support/ShippedBundles.h"

inline std::string LevelWindow(const std::string& name, const std::string& fields, const std::string& parts) {
    return name + " + " + name + " " + fields +
           " + WindowController + WindowShowHideAnimation + CanvasGroup\n" + parts;
}

// Files for the bundle "common_windows". KitchenLevelWindows has those for "common_kitchen_windows".
inline std::vector<Engine::BundleFile> CommonLevelWindows() {
    return {
        {"StartLevelWindow.template",
         LevelWindow("StartLevelWindow", "StartButtonImage=PlayButton",
                     "  EpisodeName + Text + TextWrapper\n"
                     "  EnergyText + Text + TextWrapper\n"
                     "  BoosterLayout + BoosterLayout\n  LevelGoalsView + StartLevelWindowLevelGoalsView\n"
                     "    LevelTargetText + Text + TextWrapper\n"
                     "    Burn + Button + ButtonWrapper + WindowLevelLimits type=burn Text=BurnText\n"
                     "      BurnBubble\n"
                     "        BurnText + Text + TextWrapper\n"
                     "    Clock + Button + ButtonWrapper + StartLevelWindowTimerView Text=ClockText\n"
                     "      ClockBubble\n"
                     "        ClockText + Text + TextWrapper\n"
                     "    Length + Text + TextWrapper\n"
                     "  PlayButton size=200,100 + Image + Button + ButtonWrapper\n"
                     "    PlayButtonText\n"
                     "    StartEnergyImage\n"
                     "  GetEnergyButton + Button + ButtonWrapper\n"
                     "  UpgradeButton + Button + ButtonWrapper\n"
                     "    UpgradeAttention\n"
                     "    UpgradeFlare\n"
                     "    FaileTip\n"
                     "  DifficultyGradeViewsGroup + DifficultyGradeViewsGroup\n"
                     "  GoalsBack\n"
                     "  BoosterBack\n"
                     "  ButtonsBack\n")}};
}

inline std::vector<Engine::BundleFile> KitchenLevelWindows() {
    const std::string button = " + Button + ButtonWrapper\n", text = " + Text + TextWrapper\n";
    const std::string title =
        " + Text + WinWindowTitleText Text=Title WaveAnimation=Title + TitleWaveAnimation Text=Title\n";
    return {
        {"PauseWindow.template",
         LevelWindow("PauseWindow", "GiveUp=GiveUpView",
                     "  PauseView + PauseViewPauseWindow\n    Continue" + button + "    GiveUp" + button +
                         "  GiveUpView + GiveUpPauseWindow\n    Yes" + button + "    No" + button +
                         "    Words + Text + LocaleText\n    TargetProgress" + text + "    Losses" + text)},
        {"TripleTapWindow.template", LevelWindow("TripleTapWindow", "", "  EnableButton" + button)},
        {"LoseLastChanceWindow.template",
         LevelWindow("LoseLastChanceWindow", "",
                     "  BoosterButton" + button + "  GiveUpButton" + button + "  BoosterButtonText" + text +
                         "  Header" + text + "  TargetProgress" + text + "  Reason" + text +
                         "  TargetBar + ProgressBar\n    Bar + Image\n"
                         "  BrokenLimit + Image + LevelLimitView assets_holder=LimitPictures\n"
                         "  RunOut + Image + LevelTypeView assets_holder=TypePictures\n")},
        {"WinWindow.template",
         LevelWindow(
             "WinWindow", "",
             "  TapText + CanvasGroup\n  BesideNext\n  OnlyWay\n  NextPlace\n  ContinueButton" + button +
                 "  TitleView + CanvasGroup + WinWindowTitleView TitleFadeGroup=TitleView "
                 "TitleText=Title TitleUnderlineText=Title\n"
                 "    BacksHolder\n      BackTemplate + Image\n    MoveTarget\n    Title" +
                 title +
                 "  DifficultyGradeViewsGroup + DifficultyGradeViewsGroup\n  PrestigeLevelView\n"
                 "  DoubleRewardButton + CanvasGroup + DoubleRewardButton FadeGroup=DoubleRewardButton\n"
                 "    RewardButton" +
                 button + "    ParticleEffect + ParticleEffect\n    Count" + text + "    DoubleRewardText" +
                 text +
                 "  Rewards + RewardItemViewsHolder ItemView=Item\n    Item + RewardItemView "
                 "counts=[Amount]\n"
                 "      Picture + Image\n      Amount + RewardCountView types=[Currency] Value=Amount" +
                 text)},
        {"LimitPictures.data",
         "LevelLimitAssetsHolder\n  items\n    - {type=burn}\n    - {type=visitor}\n    - {type=trash}\n"},
        {"TypePictures.data", "LevelTypeAssetsHolder\n  items\n    - {type=Time}\n    - {type=Visitors}\n"}};
}
