/*
 * Shows long lists with live cells only for what is in view. Generate queues requests, measures a
 * cell of the template, lets the layout's InitParams size the content, and makes the first cells.
 * From then on scrolling sends cells that have left the view to a cache and makes those that come,
 * while the layout group's padding stands in for the rest. Instances come from the generation
 * before, the cache or the pool, in that order, and each has a CellFiller. The three derived
 * scrollers supply the layout group and the sizes.
 */
#include "ui/lists/UnlimitedScroller.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/MathHelper.h"
#include "engine/ui/LayoutGroups.h"

namespace Runtime {

using engine::Axis;
using engine::ivec2;
using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::Task;
using engine::vec2;

namespace {

ivec2 Truncate(vec2 value) { return {MathHelper::Truncate(value.x), MathHelper::Truncate(value.y)}; }

}  // namespace

// ---- New data

void BaseUnlimitedScroller::Initialize() {
    contentTrans = Rect::of(LayoutGroup().object());
    // Must be read before the first cells are made: GenerateMissingCells overwrites the group's
    // padding, and the sizes are reckoned from this copy.
    _offsetPadding = LayoutGroup().padding;
    _cachedCells.SetCapacity(cacheSize);
    // Parent of the cells in the cache. It is switched off, so they aren't drawn or laid out.
    pendingDestroyGo = engine::scene().create("[Cache Node]", &object());
    pendingDestroyGo->setActive(false);
    scrollRect->onValueChanged.add([this](const vec2&) { OnScroll(); });
}

Task<> BaseUnlimitedScroller::Generate(std::string name, std::vector<Ref<CellData>> data) {
    // Each call draws a number and waits until those before it are served, so two generations
    // never mix at their waits. A Clear in between makes the call drop its data, but its turn
    // still counts.
    const int turn = _requests++, clears = _clears;
    if (_served != turn) co_await engine::waitUntil([this, turn] { return _served == turn; }, destroyToken());
    try {
        if (clears == _clears) co_await GenerateNow(std::move(name), std::move(data));
    } catch (...) {
        // A failed turn must count as well, or all later calls would wait without end.
        ++_served;
        throw;
    }
    ++_served;
}

Task<> BaseUnlimitedScroller::GenerateNow(std::string name, std::vector<Ref<CellData>> data) {
    if (!Initialized()) Initialize();
    // Cells of another template can't show the new data, so neither the live nor the cached ones
    // are kept.
    if (name != templateName) {
        DestroyAllCells();
        ClearCache();
    }
    // With the flag off, OnScroll does nothing while the waits below run. A list that was already
    // shown keeps its scroll position; a new one starts at 1, which is the top on the vertical
    // axis.
    const vec2 scrolled = std::exchange(_generated, false) ? scrollRect->position() : vec2(1);
    // Forces a refill even where the same data object is handed in again with changed content.
    for (const Ref<CellData>& item : data) item->ShouldGenerate = true;
    templateName = std::move(name);
    cellsData = std::move(data);
    totalCount = int(cellsData.size());

    const int clears = _clears;
    // Rented only to be measured. Waiting for it here is also what lets TakeInstance read the
    // result of Rent at once.
    const Ref<Object> instance = co_await Get<PoolManager>().Rent(templateName, true, destroyToken());
    const vec2 instanceSize = Rect::of(*instance)->size();
    Get<PoolManager>().Return(instance);
    co_await InitParams(instanceSize);
    // A Clear during either wait has emptied the list; going on would bring its cells back.
    if (clears != _clears) co_return;

    _generated = true;
    if (scrollRect->vertical) scrollRect->setVerticalPosition(scrolled.y);
    if (scrollRect->horizontal) scrollRect->setHorizontalPosition(scrolled.x);
    // The live cells go to TakeInstance, which hands them out first. If 8 were live and the new
    // data needs 5, the other 3 end up in the cache.
    _reuseImmediatelyCells.assign(_currentCells.begin(), _currentCells.end());
    _currentCells.clear();
    GenerateMissingCells(false);
    for (const Cell& cell : std::exchange(_reuseImmediatelyCells, {})) Cache(cell);
    // What lies in the cache still shows the data from before, so it is emptied. GenerateCell
    // later finds that its data differs and fills it.
    for (const auto& [index, cell] : std::list(_cachedCells.Entries())) run(FillerOf(cell).Show(nullptr));
}

// ---- What is in view

vec2 BaseUnlimitedScroller::SizeOfAllCells() const {
    const vec2 edges(_offsetPadding.along(0), _offsetPadding.along(1));
    // There is one gap fewer than there are lines: 10 lines of 90 with gaps of 10 and edges of 20
    // in all need 1010. Without lines the sum may fall below 0, hence the limit.
    return glm::max(vec2(Lines()) * (_cellSize + _spacing) - _spacing + edges, vec2(0));
}

BaseUnlimitedScroller::Range BaseUnlimitedScroller::Visible() const {
    // Scrolling moves the content to the left and upwards, so x changes its sign and y doesn't.
    // With cells of 90, gaps of 10, an upper padding of 20 and a view of 300, a content at y 250
    // gives 230 to 530, which is rows 2 to 5, both included.
    const vec2 from = scrollRect->content->anchoredPos * vec2(-1, 1) - vec2(_offsetPadding.left, _offsetPadding.top);
    const ivec2 last = glm::max(Lines() - 1, 0);
    const auto at = [&](vec2 way) { return glm::clamp(Truncate(way / (_cellSize + _spacing)), ivec2(0), last); };
    return {at(from), at(from + scrollRect->viewport->size())};
}

ScrollerPanelSide BaseUnlimitedScroller::Range::SideOf(ivec2 place) const {
    // The horizontal axis is asked first, so a place that is out on both counts as left or right.
    if (!Has(place, 0)) return place.x < first.x ? ScrollerPanelSide::Left : ScrollerPanelSide::Right;
    if (!Has(place, 1)) return place.y < first.y ? ScrollerPanelSide::Top : ScrollerPanelSide::Bottom;
    return ScrollerPanelSide::NoSide;
}

void BaseUnlimitedScroller::OnScroll() {
    if (!_generated || totalCount < 1) return;
    const Range seen = Visible();
    // After a leap to a far part of the list, old and new range share no cell, and a side would
    // mean nothing; the cells are then told NoSide.
    const bool overlaps = glm::all(glm::greaterThanEqual(seen.last, _currentRange.first)) &&
                          glm::all(glm::lessThanEqual(seen.first, _currentRange.last));
    // Those that leave go first, so that the pool has them for those that come.
    for (const Cell& cell : std::vector(_currentCells)) {
        const ScrollerPanelSide side = seen.SideOf(PlaceOf(cell.number));
        if (side != ScrollerPanelSide::NoSide) DestroyCell(cell, overlaps ? side : ScrollerPanelSide::NoSide);
    }
    GenerateMissingCells(overlaps);
}

void BaseUnlimitedScroller::GenerateMissingCells(bool hasScrolled) {
    // The range from before is needed below, as it tells from which side a cell comes in.
    const Range seen = Visible(), before = std::exchange(_currentRange, seen);
    const vec2 pitch = _cellSize + _spacing;
    // Padding takes the room of the lines that have no cells, so the group puts the live ones
    // where they belong. With 100 rows of pitch 100 and rows 2 to 5 in view, 200 is added above
    // and 9400 below.
    const ivec2 ahead = Truncate(pitch * vec2(seen.first));
    const ivec2 behind = Truncate(pitch * vec2(glm::max(Lines() - seen.last - 1, 0)));
    LayoutGroup().setPadding({_offsetPadding.left + ahead.x, _offsetPadding.top + ahead.y,
                              _offsetPadding.right + behind.x, _offsetPadding.bottom + behind.y});
    for (int row = seen.first.y; row <= seen.last.y; ++row) {
        for (int column = seen.first.x; column <= seen.last.x; ++column) {
            const int index = column + row * CellPerRow();
            const ScrollerPanelSide side = hasScrolled ? before.SideOf({column, row}) : ScrollerPanelSide::NoSide;
            // The last row of a grid may be short, and an empty list still has a range of one
            // place. The flag is asked each time, so the loop makes no more cells if the list is
            // cleared from within GenerateCell.
            if (_generated && index < totalCount) GenerateCell(index, side);
        }
    }
}

// ---- Cells come

void BaseUnlimitedScroller::GenerateCell(int index, ScrollerPanelSide side) {
    // The live cells are kept sorted by number. That makes this search possible and gives the
    // sibling index below, by which the layout group orders them.
    const auto place = std::lower_bound(_currentCells.begin(), _currentCells.end(), index,
                                        [](const Cell& cell, int number) { return cell.number < number; });
    if (place != _currentCells.end() && place->number == index) return;
    const Ref<Object> instance = TakeInstance(index);
    instance->setParent(&contentTrans->object(), false);
    instance->setLocalScale(1);
    instance->setLocalRotation(engine::NoRotation);
    instance->setSiblingIndex(numberOfObjectAlreadyInsideContent + int(place - _currentCells.begin()));
    _currentCells.insert(place, {index, instance});

    const Ref<CellData> item = cellsData[size_t(index)];
    CellFiller& filler = FillerOf(instance);
    // A cell that comes back from the cache with its data unchanged is shown as it is. The
    // exchange stands first so that the mark is taken off in either case.
    if (std::exchange(item->ShouldGenerate, false) || filler.Data() != item) run(filler.Show(item));
    instance->get<ICell>()->OnBecomeVisible(side);
}

Ref<Object> BaseUnlimitedScroller::TakeInstance(int index) {
    // Filled only during GenerateNow. Which cell is taken doesn't matter there, as all data has
    // just been marked for filling.
    if (!_reuseImmediatelyCells.empty()) {
        const Ref<Object> instance = _reuseImmediatelyCells.front().go;
        _reuseImmediatelyCells.pop_front();
        return instance;
    }
    // Looked up by index, since that cell may still show the right data and need no filling.
    if (const Ref<Object> cached = _cachedCells.Remove(index)) return cached;
    // Generate has waited for the template, so no cell can arrive after its row has left the view.
    return Get<PoolManager>().Rent(templateName).result();
}

CellFiller& BaseUnlimitedScroller::FillerOf(const Ref<Object>& instance) {
    // One filler for each instance, since the filler keeps the order of steps only among the calls
    // that pass through it.
    Ref<CellFiller>& filler = _fillers[instance.raw()];
    if (!filler) filler = engine::make<CellFiller>(instance);
    return *filler;
}

// ---- Cells go

void BaseUnlimitedScroller::DestroyCell(const Cell& cell, ScrollerPanelSide side) {
    // The argument must not refer to an element of _currentCells, because this removes that
    // element before the lines below use it. The callers loop over copies for that reason.
    std::erase_if(_currentCells, [&](const Cell& live) { return live.number == cell.number; });
    cell.go->get<ICell>()->OnBecomeInvisible(side);
    Cache(cell);
}

void BaseUnlimitedScroller::DestroyAllCells() {
    for (const Cell& cell : std::vector(_currentCells)) DestroyCell(cell, ScrollerPanelSide::NoSide);
}

void BaseUnlimitedScroller::Cache(const Cell& cell) {
    // The cache keeps the old value when a key is added twice, so an older cell with this number
    // must go first, or the new one would not be stored.
    if (const Ref<Object> ofOlderData = _cachedCells.Remove(cell.number)) run(DestroyCellCompleteAsync(ofOlderData));
    cell.go->setParent(&*pendingDestroyGo, false);
    _cachedCells.Add(cell.number, cell.go);
}

Task<> BaseUnlimitedScroller::DestroyCellCompleteAsync(Ref<Object> instance) {
    const Task<> emptied = FillerOf(instance).Show(nullptr);
    // Forgotten at once, so that the instance gets a new filler when the pool hands it out again.
    // It goes back to the pool only after it has been emptied.
    _fillers.erase(instance.raw());
    co_await emptied;
    Get<PoolManager>().Return(instance);
}

// Stored as well as applied, because Initialize sets the capacity from cacheSize and may run
// later.
void BaseUnlimitedScroller::SetCacheSize(int newSize) { _cachedCells.SetCapacity(cacheSize = newSize); }

void BaseUnlimitedScroller::Clear() {
    // Counted even before the first generation, so that calls of Generate still waiting for their
    // turn are dropped too.
    ++_clears;
    if (!Initialized()) return;
    StopJump();
    _generated = false;
    DestroyAllCells();
    ClearCache();
    cellsData.clear();
    totalCount = 0;
    if (Extends(Axis::Vertical)) contentTrans->setSize(Axis::Vertical, 0);
    LayoutGroup().setPadding(_offsetPadding);
}

Task<> BaseUnlimitedScroller::CleanupAsync() {
    std::vector<Ref<Object>> cells;
    // Takes all cells out before Clear runs, so that Clear finds none and the returned task can
    // wait for every clean-up. OnBecomeInvisible isn't called on this way.
    for (const Cell& cell : std::exchange(_currentCells, {})) {
        cell.go->setParent(&*pendingDestroyGo, false);
        cells.push_back(cell.go);
    }
    while (_cachedCells.Count() > 0) cells.push_back(_cachedCells.Remove(_cachedCells.Entries().front().key));
    Clear();
    std::vector<Task<>> cleanups;
    for (const Ref<Object>& cell : cells) cleanups.push_back(DestroyCellCompleteAsync(cell));
    return engine::whenAll(std::move(cleanups));
}

// ---- Jumps

void BaseUnlimitedScroller::StopJump() {
    for (engine::Tween& tween : jumpTween) tween.kill();
}

float BaseUnlimitedScroller::JumpTarget(int axis, ivec2 place, JumpToMethod method) const {
    const float view = scrollRect->viewport->size()[axis], cell = _cellSize[axis];
    const float start =
        float(axis == 0 ? _offsetPadding.left : _offsetPadding.top) + float(place[axis]) * (cell + _spacing[axis]);
    // The share of the free room that lies before the cell: half for the middle, all of it for a
    // cell further on, which then stops at the far edge, and none for one further back.
    const float cellInView = method == JumpToMethod::Center ? 0.5f : place[axis] > Visible().last[axis] ? 1.f : 0.f;
    // Kept within the list: a jump to one of its ends would overshoot by half a screen and spring back.
    const float part = std::clamp((start - (view - cell) * cellInView) / (contentTrans->size()[axis] - view), 0.f, 1.f);
    // The vertical position counts from the bottom, so the top is 1. With 100 rows of 90, gaps of
    // 10, no padding and a view of 300, centring row 50 gives (5000 - 105) / 9690, about 0.505,
    // and so 0.495.
    return axis == 0 ? part : 1 - part;
}

void BaseUnlimitedScroller::JumpTo(int index, JumpToMethod method, bool isImmediate, engine::Easing easeType,
                                   float duration, std::function<void()> onComplete, bool isVertical) {
    // Calls that end here, or below because the cell is already on screen, don't call onComplete.
    if (!_generated || index < 0 || index >= totalCount) return;
    if (engine::enumName(method).empty()) throw std::out_of_range("method");
    rebuildNow(*scrollRect->viewport);  // a window that opens has not been laid out yet
    const ivec2 place = PlaceOf(index);
    const Range seen = Visible();
    if (method == JumpToMethod::OnScreen && seen.SideOf(place) == ScrollerPanelSide::NoSide) return;

    // An older tween would go on writing the position against the new one.
    StopJump();
    for (const int axis : {0, 1}) {
        // An axis whose content fits the view has nothing to scroll, and JumpTarget would divide
        // by zero or less.
        if (!Extends(Axis(axis)) || contentTrans->size()[axis] <= scrollRect->viewport->size()[axis]) continue;
        if (method == JumpToMethod::OnScreen && seen.Has(place, axis)) continue;
        const float target = JumpTarget(axis, place, method);
        const auto read = [axis](engine::ScrollView& view) { return view.position()[axis]; };
        const auto write = [axis](engine::ScrollView& view, float value) { view.setPosition(Axis(axis), value); };
        if (isImmediate)
            write(*scrollRect, target);
        else
            jumpTween[axis] = engine::tween(scrollRect, read, write, target, duration).easing(easeType);
    }
    if (!onComplete) return;
    // With two axes only one may report the end, and isVertical chooses it if the list extends
    // both ways. If that axis has no tween, as after an immediate jump, the action runs at once.
    const bool endsVertically = Extends(Axis::Vertical) && (isVertical || !Extends(Axis::Horizontal));
    if (engine::Tween& last = jumpTween[endsVertically ? 1 : 0])
        last.onComplete(std::move(onComplete));
    else
        onComplete();
}

// ---- The layouts

void BaseUnlimitedScroller::InitLine(vec2 instanceSize, Axis along, float gap) {
    const int a = int(along), across = 1 - a;
    rebuildNow(*scrollRect->viewport);
    // Cell size and spacing must be set before SizeOfAllCells is asked below, as it reckons with
    // both.
    _cellSize = instanceSize;
    _spacing = vec2(0);
    _spacing[a] = gap;
    // Where the group makes the cells as broad as the content, the content stays as broad as its anchors say.
    const bool keepsBreadth = along == Axis::Vertical ? LayoutGroup().controlsWidth : LayoutGroup().controlsHeight;
    vec2 min(0, 1), max(0, 1);
    if (keepsBreadth) {
        min[across] = contentTrans->anchorMin[across];
        max[across] = contentTrans->anchorMax[across];
    }
    contentTrans->setAnchors(min, max);
    contentTrans->setAnchoredPos(vec2(0));
    contentTrans->setSize(along, SizeOfAllCells()[a]);
    if (!keepsBreadth) contentTrans->setSize(Axis(across), SizeOfAllCells()[across]);
}

COMPONENT(VerticalUnlimitedScroller);

void VerticalUnlimitedScroller::describe(engine::Fields<VerticalUnlimitedScroller>& f) {
    f.base<BaseUnlimitedScroller>();
    f.field<&VerticalUnlimitedScroller::verticalLayoutGroup>("verticalLayoutGroup");
}

engine::LayoutGroup& VerticalUnlimitedScroller::LayoutGroup() const { return *verticalLayoutGroup; }

Task<> VerticalUnlimitedScroller::InitParams(vec2 instanceSize) {
    InitLine(instanceSize, Axis::Vertical, verticalLayoutGroup->gap);
    return {};
}

COMPONENT(HorizontalUnlimitedScroller);

void HorizontalUnlimitedScroller::describe(engine::Fields<HorizontalUnlimitedScroller>& f) {
    f.base<BaseUnlimitedScroller>();
    f.field<&HorizontalUnlimitedScroller::horizontalLayoutGroup>("horizontalLayoutGroup");
}

engine::LayoutGroup& HorizontalUnlimitedScroller::LayoutGroup() const { return *horizontalLayoutGroup; }

Task<> HorizontalUnlimitedScroller::InitParams(vec2 instanceSize) {
    InitLine(instanceSize, Axis::Horizontal, horizontalLayoutGroup->gap);
    return {};
}

COMPONENT(GridUnlimitedScroller);

void GridUnlimitedScroller::describe(engine::Fields<GridUnlimitedScroller>& f) {
    f.base<BaseUnlimitedScroller>();
    f.field<&GridUnlimitedScroller::gridLayoutGroup>("gridLayoutGroup");
    f.field<&GridUnlimitedScroller::matchContentWidth>("matchContentWidth");
    f.field<&GridUnlimitedScroller::cellPerRow>("cellPerRow");
    f.field<&GridUnlimitedScroller::horizontalAlignment>("horizontalAlignment");
}

engine::LayoutGroup& GridUnlimitedScroller::LayoutGroup() const { return *gridLayoutGroup; }

Task<> GridUnlimitedScroller::InitParams(vec2) {
    if (engine::enumName(horizontalAlignment).empty()) throw std::out_of_range("horizontalAlignment");
    _cellSize = gridLayoutGroup->cellSize;
    _spacing = gridLayoutGroup->gap;
    rebuildNow(*scrollRect->viewport);
    if (matchContentWidth) {
        // Before the first layout the width is 0, which would give a useless number of cells per
        // row.
        if (ContentWidth() <= 0) co_await engine::waitUntil([this] { return ContentWidth() > 0; }, destroyToken());
        // A row has one gap fewer than cells, so one gap is added before dividing: a width of 490
        // with edges of 20, cells of 110 and gaps of 10 gives 480 / 120 = 4. Rounding to the
        // nearest keeps a quotient just below 4 from becoming 3.
        const float room = ContentWidth() - float(_offsetPadding.along(0)) + _spacing.x;
        cellPerRow = MathHelper::Truncate(std::nearbyint(room / (_cellSize.x + _spacing.x)));
    }
    contentTrans->setAnchors({0, 1}, {0, 1});
    contentTrans->setSize(SizeOfAllCells());
    // Content that fits the view needs no sideways scrolling and is shifted within the spare room:
    // with 100 to spare, an alignment of value 1 moves it by 50 and one of value 2 by 100.
    const float spare = ViewportWidth() - ContentWidth();
    if (spare >= 0) scrollRect->horizontal = false;
    contentTrans->setAnchoredPos(vec2(spare * 0.5f * float(horizontalAlignment), 0));
}

}  // namespace Runtime
