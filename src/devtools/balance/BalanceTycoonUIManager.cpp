/*
 * The screen of the economy simulator, with the debug page that opens it. Start reads the fields
 * into the settings, empties the old run, loads the stage, builds the rows and begins a loop that
 * steps the model and shows its state. One cancel source belongs to the loop, so that no two of
 * them step the same model. Changed settings restart the loop but keep the run, and closing the
 * screen cancels it.
 */
#include <chrono>

#include "core/util/UIExtensions.h"
#include "devtools/Numbers.h"
#include "devtools/balance/BalanceModel.h"
#include "devtools/cheats/DebugBehavior.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Templates.h"
#include "ui/lists/Cell.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

void ShowAmount(Text& text, const BigInt& amount) { text.setText(NumberExtensions::GetFormatNumber(amount)); }
// A whole of zero gives an empty bar instead of a division by zero, as for the investor before a
// stage is loaded.
void ShowShare(Image& bar, double part, double whole) { bar.setFill(whole > 0 ? float(part / whole) : 0); }

// One row for a stall. It holds no reference to the stall, only its number, by which ShowRun finds
// the row again.
struct BalanceMachineItemControl : engine::Component {
    Ref<Text> _machineText, _currentLevelText, _currentCDText, _currentCostText, _currentEarnedText, _currentProfitText;
    Ref<Image> _progressImage;
    int MachineId = 0;

    void Initialize(int machineId) {
        MachineId = machineId;
        _machineText->setText(std::to_string(machineId));
    }

    // The income is handed in because it depends on the model's multiplier, which the stall's own
    // data lacks.
    void UpdateUI(const BalanceModel::StallData& stall, const BigInt& income) {
        _currentLevelText->setText(formatText("Lv.{0}", stall.Level));
        _currentCDText->setText(formatText("{0}s", stall.ProduceTime));
        ShowAmount(*_currentCostText, stall.CurrentGoldUpgrade);
        ShowAmount(*_currentEarnedText, stall.CurrentGoldGain);
        ShowAmount(*_currentProfitText, income);
        ShowShare(*_progressImage, stall.CurrentProduceTime, stall.ProduceTime);
    }

    FIELDS(BalanceMachineItemControl, _machineText, _currentLevelText, _currentCDText, _currentCostText,
           _currentEarnedText, _currentProfitText, _progressImage)
};
COMPONENT(BalanceMachineItemControl);

// Keeps a copy of the table row, so a listed cell stays valid when the model is started again with
// another stage.
struct BalanceUpgradeRow : CellData {
    BalanceUpgradeRow(int index, StageUpgradeConfigItem row) : CellData(index), stageUpgradeItem(std::move(row)) {}
    StageUpgradeConfigItem stageUpgradeItem;
};

struct BalanceUpgradeItemControl : BaseCell<BalanceUpgradeRow> {
    Ref<Text> _upgradeIdText, _descriptionText, _costText;

    // Place 0 is the target and place 1 the factor. The patterns for all stalls leave out place 0,
    // since their target names no stall. An unlisted type gives an empty description.
    static const char* Pattern(UpgradeType type) {
        switch (type) {
            case UpgradeType::DecreaseProduceTime:
                return "Decrease Produce Time <color=red>{0}</color> <color=red>x{1}</color>";
            case UpgradeType::BonusProfit:
                return "Bonus Machine <color=red>{0}</color> Profit <color=red>x{1}</color>";
            case UpgradeType::DecreaseProduceTimeAll:
                return "Decrease Produce Time All <color=red>x{1}</color>";
            case UpgradeType::BonusProfitAll:
                return "Bonus All Profit <color=red>x{1}</color>";
            default:
                return "";
        }
    }

    Task<> Fill(Ref<BalanceUpgradeRow> data) override {
        const StageUpgradeConfigItem& upgrade = data->stageUpgradeItem;
        _upgradeIdText->setText(std::to_string(upgrade.upgradeId));
        _descriptionText->setText(formatText(Pattern(upgrade.upgradeType), upgrade.target, upgrade.buffValue));
        ShowAmount(*_costText, upgrade.goldRequiredBigInt);
        co_return;
    }

    FIELDS(BalanceUpgradeItemControl, _upgradeIdText, _descriptionText, _costText)
};
COMPONENT(BalanceUpgradeItemControl);

/// The screen of the economy simulator.
struct BalanceTycoonUIManager : engine::Component {
    using Field = Ref<engine::InputField>;
    // In real seconds. A wait that isn't longer than this is dropped, and the loop runs as many
    // steps as fit into the slice below.
    static constexpr float SHORTEST_WAIT = 0.02f;
    static constexpr std::chrono::milliseconds SLICE{8};  ///< of a frame, for steps that don't wait

    // What the fields begin with.
    float _timeOneSecond = 0, _optimizeBuyTime = 0, _equipmentBuffValue = 0, _multiplyValue = 0, _timeToAutoStop = 0,
          _investorRateClaim = 0;
    int32_t _stageId = 0, _worldId = 0, _visualWorldId = 0;
    bool _enableOptimizeBuy = false, _enableUsingInvestor = false, _specialInputEnabled = false;
    std::vector<SpecialInputData> _specialInputDatas;

    Field _timeOneSecondInputField, _stageIdInputField, _worldIdInputField, _visualWorldIdInputField,
        _optimizeBuyTimeInputField, _equipmentBuffValueInputField, _multiplyValueInputField, _timeToAutoStopInputField,
        _investorRateClaimInputField;
    Ref<engine::Toggle> _enableOptimizeBuyToggle, _enableUsingInvestorToggle;
    Ref<Text> _currentProfitPerSecondText, _currentGoldText, _currentTimeText, _investorCurrentProfitText,
        _investorEarnedText, _pauseText;
    Ref<Image> _investorCurrentCooldownProgress;
    Ref<Object> _machineContainer;
    Ref<engine::Template> _machineTemplate;
    Ref<BaseUnlimitedScroller> _upgradeScroller;
    Ref<Button> _startButton, _pauseButton, _displayLogButton, _updateSettingsButton, _closeButton;

    BalanceModel _model;
    std::vector<Ref<BalanceMachineItemControl>> _machineItemControls;
    // How many claims there were when the upgrade list was last built. Claims only grow during a
    // run, so a different count means that the list is out of date.
    size_t _listedClaims = 0;
    bool _isStarting = false, _isPausing = false, _superSpeed = false;
    // Stops the running loop; replaced whenever a new one begins.
    engine::CancelSource _cts;

    void onStart() override {
        // Zero or less leaves the field blank, and SetupVariables then falls back to its own
        // default.
        const auto preset = [](const Field& field, auto value) {
            field->setText(value > 0 ? engine::formatInvariant("{0}", value) : "");
        };
        preset(_timeOneSecondInputField, _timeOneSecond);
        preset(_stageIdInputField, _stageId);
        preset(_worldIdInputField, _worldId);
        preset(_visualWorldIdInputField, _visualWorldId);
        preset(_optimizeBuyTimeInputField, _optimizeBuyTime);
        preset(_equipmentBuffValueInputField, _equipmentBuffValue);
        preset(_multiplyValueInputField, _multiplyValue);
        preset(_timeToAutoStopInputField, _timeToAutoStop);
        preset(_investorRateClaimInputField, _investorRateClaim);
        _enableOptimizeBuyToggle->setIsOn(_enableOptimizeBuy);
        _enableUsingInvestorToggle->setIsOn(_enableUsingInvestor);
        // Given once: starting a stage doesn't clear the schedule, so it holds for later runs too.
        if (_specialInputEnabled) _model.Schedule = _specialInputDatas;

        UIExtensions::SetClickListener(_startButton, [this] { run(StartAsync()); });
        UIExtensions::SetClickListener(_pauseButton, [this] { OnPause(); });
        UIExtensions::SetClickListener(_displayLogButton, [this] { OnDisplayLog(); });
        UIExtensions::SetClickListener(_updateSettingsButton, [this] { OnUpdateSettings(); });
        UIExtensions::SetClickListener(_closeButton, [this] { engine::scene().destroy(object()); });
    }

    void onDestroy() override { _cts.cancel(); }

    void SetupVariables() {
        // The type of the fallback decides how the text is read. "2.5" is no whole number, so as a
        // stage it gives 1, while as a multiplier it stays 2.5. Blank, zero and negative input
        // give the fallback as well.
        const auto positive = [](const Field& field, auto otherwise) {
            const auto value = TypedNumber<decltype(otherwise)>(field->text());
            return value && *value > 0 ? *value : otherwise;
        };
        // Blank or unreadable text means no limit, which the model knows as 0. Once a number is
        // typed there is a limit: "30" gives 30 seconds, and "-5" gives 1.
        const bool hasLimit = TypedNumber<float>(_timeToAutoStopInputField->text()).has_value();
        _model.Settings = {.TimeOneSecond = positive(_timeOneSecondInputField, 1.f),
                           .StageId = positive(_stageIdInputField, 1),
                           .WorldId = positive(_worldIdInputField, 1),
                           .VisualWorldId = positive(_visualWorldIdInputField, 1),
                           .EnableOptimizeBuy = _enableOptimizeBuyToggle->isOn(),
                           .OptimizeBuyTime = positive(_optimizeBuyTimeInputField, 1.f),
                           .EquipmentBuffValue = positive(_equipmentBuffValueInputField, 0.f),
                           .MultiplyValue = positive(_multiplyValueInputField, 1.f),
                           .TimeToAutoStop = hasLimit ? positive(_timeToAutoStopInputField, 1.f) : 0,
                           .EnableUsingInvestor = _enableUsingInvestorToggle->isOn(),
                           .InvestorRateClaim = positive(_investorRateClaimInputField, 1.f)};
    }

    Task<> StartAsync() {
        // A second click while a start is under way does nothing. The flag is cleared after the
        // catch, so a failed start can be tried again.
        if (std::exchange(_isStarting, true)) co_return;
        // The old loop must stop before the first wait below, or it would go on stepping a model
        // that is being emptied.
        _cts.cancel();
        // Asked after each wait, for the screen may have been closed meanwhile; the start then
        // ends without making rows or a loop.
        const engine::Token open = destroyToken();
        try {
            SetupVariables();  // first: the reset counts with them, and those of a failed start may be beyond counting
            co_await ResetData();
            open.throwIfCancelled();
            // At this speed many steps pass in one frame, so neither single purchases are logged
            // nor the upgrade list is kept.
            _superSpeed = _model.Settings.TimeOneSecond < SHORTEST_WAIT;
            _model.LogsPurchases = !_superSpeed;
            BalanceStage stage = co_await BalanceStage::Load(_model.Settings);
            open.throwIfCancelled();
            _model.Start(std::move(stage));
            // The rows must exist before ShowRun, which only fills those it finds. The loop comes
            // last, so that no step changes the claims while the first list is being built.
            MakeRows();
            ShowRun();
            co_await LoadUpgradeItems();
            open.throwIfCancelled();
            BeginLoop();
        } catch (const std::exception& failure) {
            engine::log::error(formatText("[BalanceTycoonUIManager] StartAsync Exception: {0}", failure.what()));
        }
        _isStarting = false;
    }

    Task<> ResetData() {
        // An empty stage clears stalls, claims, gold and times, so ShowRun below shows a blank
        // run.
        _model.Start({});
        for (const auto& row : std::exchange(_machineItemControls, {})) engine::scene().destroy(row->object());
        ShowRun();
        // Not a coroutine itself: the lines above run at the call, and the caller waits only for
        // the list to be emptied.
        return _upgradeScroller->CleanupAsync();
    }

    void MakeRows() {
        std::vector<int> ids;
        for (const BalanceModel::StallData& stall : _model.Stalls) ids.push_back(stall.StallId);
        // Rows stand in the order of their numbers, whatever order the tables have.
        std::ranges::sort(ids);
        for (const int id : ids) {
            const Ref<Object> row = _machineTemplate->create();
            engine::scene().add(*row, _machineContainer.get());
            _machineItemControls.emplace_back(row->get<BalanceMachineItemControl>())->Initialize(id);
        }
    }

    Task<> LoadUpgradeItems() {
        // Noted before the list is built, so a claim made during the building is noticed by the
        // loop and leads to another one. It is noted at high speed too, or the loop would ask for
        // the list again after every frame.
        _listedClaims = _model.ClaimedUpgrades.size();
        if (_superSpeed) return {};
        std::vector<Ref<CellData>> rows;
        const std::vector<StageUpgradeConfigItem>& upgrades = _model.Stage.upgrades;
        // The index is the place in the stage's table, so it has gaps where upgrades are already
        // claimed.
        for (size_t i = 0; i < upgrades.size(); ++i)
            if (!_model.IsClaimed(upgrades[i].upgradeId)) rows.push_back(make<BalanceUpgradeRow>(int(i), upgrades[i]));
        return _upgradeScroller->Generate("balance_upgrade_item", std::move(rows));
    }

    void ShowRun() {
        // Matched by number, as rows and stalls may be in different order. After a reset there are
        // neither, and only the totals change.
        for (const BalanceModel::StallData& stall : _model.Stalls)
            for (const auto& row : _machineItemControls)
                if (row->MachineId == stall.StallId) row->UpdateUI(stall, _model.IncomeOf(stall));
        ShowAmount(*_currentProfitPerSecondText, _model.ProfitPerSecond);
        ShowAmount(*_currentGoldText, _model.Gold);
        _currentTimeText->setText(_model.TimeText());
        ShowAmount(*_investorCurrentProfitText, _model.InvestorProfit);
        ShowAmount(*_investorEarnedText, _model.InvestorEarned);
        ShowShare(*_investorCurrentCooldownProgress, _model.InvestorTime, _model.InvestorCycle());
    }

    void BeginLoop() {
        _cts.cancel();
        // A cancelled source stays cancelled, so the new loop needs a fresh one.
        _cts = {};
        run(RunUpdateAsync(_cts.token()));
    }

    Task<> RunUpdateAsync(engine::Token token) {
        using Clock = std::chrono::steady_clock;
        for (bool goesOn = true; goesOn;) {
            // With a longer wait, one simulated second passes per wait: at 0.5 the model runs
            // twice as fast as real time. Otherwise the delay is 0 and the slice limits the work
            // of each turn, which keeps the screen responsive.
            const bool waits = _model.Settings.TimeOneSecond > SHORTEST_WAIT;
            co_await engine::unscaledDelay(waits ? _model.Settings.TimeOneSecond : 0, token);
            // A pause keeps the loop alive and only skips the steps, so the run continues where it
            // stood. The wait above still happens and keeps this from spinning.
            if (_isPausing) continue;
            const Clock::time_point end = Clock::now() + SLICE;
            // At least one step is made, even if the slice is already used up. The step that ends
            // the run also leaves the inner loop, and its result is still shown.
            do goesOn = _model.RunUpdate(1);
            while (goesOn && !waits && Clock::now() < end);
            ShowRun();
            // Not awaited, so that building the list doesn't hold up the simulation.
            if (_listedClaims != _model.ClaimedUpgrades.size()) run(LoadUpgradeItems());
        }
    }

    void OnPause() {
        _isPausing = !_isPausing;
        _pauseText->setText(_isPausing ? "Continue" : "Pause");
    }

    void OnDisplayLog() const { engine::log::error(_model.Summary()); }

    void OnUpdateSettings() {
        // A start under way has read the settings already and may be loading by them; changing
        // them now would mix two stages.
        if (_isStarting) return;
        SetupVariables();
        OnDisplayLog();
        // Restarting makes a new wait count at once instead of after the old one, and lets a
        // finished run go on when its time limit was raised. Gold, stalls and claims stay; another
        // stage or world is loaded only by the start button. Without stalls there is no run to
        // continue.
        if (!_model.Stalls.empty()) BeginLoop();
    }

    FIELDS(BalanceTycoonUIManager, _timeOneSecond, _optimizeBuyTime, _equipmentBuffValue, _multiplyValue,
           _timeToAutoStop, _investorRateClaim, _stageId, _worldId, _visualWorldId, _enableOptimizeBuy,
           _enableUsingInvestor, _specialInputEnabled, _specialInputDatas, _timeOneSecondInputField, _stageIdInputField,
           _worldIdInputField, _visualWorldIdInputField, _optimizeBuyTimeInputField, _equipmentBuffValueInputField,
           _multiplyValueInputField, _timeToAutoStopInputField, _investorRateClaimInputField, _enableOptimizeBuyToggle,
           _enableUsingInvestorToggle, _currentProfitPerSecondText, _currentGoldText, _currentTimeText,
           _investorCurrentProfitText, _investorEarnedText, _pauseText, _investorCurrentCooldownProgress,
           _machineContainer, _machineTemplate, _upgradeScroller, _startButton, _pauseButton, _displayLogButton,
           _updateSettingsButton, _closeButton)
};
COMPONENT(BalanceTycoonUIManager);

struct BalanceSimulatorPage : engine::DebugGroup {
    void describePage(DebugPage& page) override {
        page.title = "Economy Simulator";
        page.command("OpenSimulator", [] {
            Cheats::HidePanel();
            // Only one simulator at a time: if its screen is already there, the command merely
            // hides the panel in front of it.
            if (engine::scene().find<BalanceTycoonUIManager>()) return;
            engine::scene().add(*engine::the<engine::Templates>().get("balance-simulator")->create());
        });
    }
    FIELDS(BalanceSimulatorPage)
};
COMPONENT(BalanceSimulatorPage);

}  // namespace
}  // namespace Runtime
