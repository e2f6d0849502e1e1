#include "ui/lists/UnlimitedScroller.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"

namespace Runtime {

using engine::Axis;
using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::Task;
using engine::vec2;

COMPONENT(VerticalUnlimitedScroller);
COMPONENT(HorizontalUnlimitedScroller);
COMPONENT(GridUnlimitedScroller);

void BaseUnlimitedScroller::describe(engine::Fields<BaseUnlimitedScroller>& f) {
    f.field<&BaseUnlimitedScroller::spacing>("spacing");
    f.field<&BaseUnlimitedScroller::padding>("padding");
}

void BaseUnlimitedScroller::onCreate() {
    _scrollRect = get<engine::ScrollView>();
    _scrollRect->onValueChanged.add([this](const vec2&) {
        if (!_generated) return;
        const vec2 place = _scrollRect->content->anchoredPos;
        const vec2 way = place - std::exchange(_seenFrom, place);
        Refresh(way.y > 0   ? ScrollerPanelSide::Bottom
                : way.y < 0 ? ScrollerPanelSide::Top
                : way.x < 0 ? ScrollerPanelSide::Right
                            : ScrollerPanelSide::Left);
    });
}

vec2 BaseUnlimitedScroller::Room() const {
    return _scrollRect->viewport->size() - vec2(padding.along(0), padding.along(1));
}

Task<> BaseUnlimitedScroller::Generate(std::string templateName, std::vector<Ref<CellData>> cellsData) {
    for (const Ref<CellData>& data : cellsData) data->ShouldGenerate = true;
    const vec2 scrolled = _generated ? _scrollRect->position() : vec2(0, 1);
    _generated = false;
    if (_templateName != templateName) co_await CleanupAsync();
    _templateName = templateName;

    PoolManager& pool = Get<PoolManager>();
    const Ref<Object> cell = co_await pool.Rent(templateName, true, destroyToken());
    cell->setParent(&_scrollRect->content->object(), false);
    _cellsData = std::move(cellsData);
    _totalCount = int(_cellsData.size());
    InitParams(*Rect::of(*cell));
    pool.Return(cell);

    const vec2 cells(std::min(_cellPerRow, std::max(_totalCount, 1)), RowCount());
    const vec2 size = cells * (_cellSize + spacing) - spacing + vec2(padding.along(0), padding.along(1));
    Rect& content = *_scrollRect->content;
    content.setAnchors({0, 1}, {0, 1});
    content.setPivot({0, 1});
    content.setSize(glm::max(size, vec2(0)));
    _scrollRect->setVerticalPosition(scrolled.y);
    _scrollRect->setHorizontalPosition(scrolled.x);
    _generated = true;
    // The cells are filled anew, in their places as far as possible.
    _idleCells.insert(_idleCells.end(), _currentCells.begin(), _currentCells.end());
    _currentCells.clear();
    Refresh(ScrollerPanelSide::NoSide);
    for (const Cell& idle : _idleCells) idle.go->setActive(false);
}

BaseUnlimitedScroller::Range BaseUnlimitedScroller::Visible(Axis axis) const {
    const int i = axis == Axis::Horizontal ? 0 : 1;
    const vec2 place = _scrollRect->content->anchoredPos;
    const float from = (i == 0 ? -place.x - float(padding.left) : place.y - float(padding.top));
    const float pitch = _cellSize[i] + spacing[i];
    const int last = (i == 0 ? _cellPerRow : RowCount()) - 1;
    const auto at = [&](float way) { return std::clamp(int(std::floor(way / pitch)), 0, std::max(last, 0)); };
    return {at(from), std::min(at(from + _scrollRect->viewport->size()[i]), last)};
}

vec2 BaseUnlimitedScroller::Place(int index) const {
    const vec2 cell(index % _cellPerRow, index / _cellPerRow);
    const vec2 middle = vec2(padding.left, padding.top) + cell * (_cellSize + spacing) + _cellSize * 0.5f;
    return {middle.x, -middle.y};
}

void BaseUnlimitedScroller::Refresh(ScrollerPanelSide side) {
    const Range columns = Visible(Axis::Horizontal), rows = Visible(Axis::Vertical);
    const auto isSeen = [&](int index) {
        return index < _totalCount && columns.has(index % _cellPerRow) && rows.has(index / _cellPerRow);
    };
    std::erase_if(_currentCells, [&](const Cell& cell) {
        if (isSeen(cell.number)) return false;
        cell.go->get<ICell>()->OnBecomeInvisible(side);
        cell.go->setActive(false);
        _idleCells.push_back(cell);
        return true;
    });
    for (int row = rows.first; row <= rows.last; ++row)
        for (int column = columns.first; column <= columns.last; ++column)
            if (const int index = row * _cellPerRow + column; index < _totalCount) Show(index, side);
}

void BaseUnlimitedScroller::Show(int index, ScrollerPanelSide side) {
    const auto place = std::lower_bound(_currentCells.begin(), _currentCells.end(), index,
                                        [](const Cell& cell, int number) { return cell.number < number; });
    if (place != _currentCells.end() && place->number == index) return;
    const Ref<Object> cell = TakeCell(index);
    if (!cell) return;
    _currentCells.insert(place, {index, cell});
    Rect& rect = *Rect::of(*cell);
    rect.setAnchors({0, 1}, {0, 1});
    rect.setPivot(vec2(0.5f));
    rect.setSize(_cellSize);
    rect.setAnchoredPos(Place(index));
    cell->setActive(true);
    if (std::exchange(_cellsData[index]->ShouldGenerate, false)) run(Fill(cell, _cellsData[index]));
    cell->get<ICell>()->OnBecomeVisible(side);
}

Ref<Object> BaseUnlimitedScroller::TakeCell(int index) {
    // The one that shows this line already, or the one that nobody has missed for the longest time.
    auto found =
        std::find_if(_idleCells.begin(), _idleCells.end(), [&](const Cell& cell) { return cell.number == index; });
    if (found == _idleCells.end()) found = _idleCells.begin();
    if (found != _idleCells.end()) {
        const Cell cell = *found;
        _idleCells.erase(found);
        if (cell.number != index) _cellsData[index]->ShouldGenerate = true;
        if (cell.number != index && cell.number < _totalCount) _cellsData[cell.number]->ShouldGenerate = true;
        cell.go->setLocalScale(1);
        cell.go->setLocalRotation(engine::NoRotation);
        return cell.go;
    }
    _cellsData[index]->ShouldGenerate = true;
    const Task<Ref<Object>> rented = Get<PoolManager>().Rent(_templateName, true, destroyToken());
    const Ref<Object> cell = rented.isDone() ? rented.result() : nullptr;  // the template has been read by now
    if (cell) cell->setParent(&_scrollRect->content->object(), false);
    return cell;
}

Task<> BaseUnlimitedScroller::Fill(Ref<Object> cell, Ref<CellData> data) {
    Rect* rect = Rect::of(*cell);
    const uint32_t life = cell->life();
    rect->setHidden(true);
    const Ref<ICell> shown = cell->get<ICell>();
    co_await shown->CleanupAsync();  // of what it showed before
    co_await shown->GenerateAsync(data);
    if (cell && cell->life() == life) rect->setHidden(false);
}

void BaseUnlimitedScroller::JumpTo(int index, JumpToMethod method, bool isImmediate, engine::Easing easeType,
                                   float duration, std::function<void()> onComplete) {
    if (!_generated || index < 0 || index >= _totalCount) return;
    _jumpTween.kill();
    const Axis axis = _scrollRect->vertical ? Axis::Vertical : Axis::Horizontal;
    const int i = axis == Axis::Vertical ? 1 : 0;
    const float view = _scrollRect->viewport->size()[i], hidden = _scrollRect->content->size()[i] - view;
    const float middle = std::abs(Place(index)[i]), half = _cellSize[i] * 0.5f;
    const vec2 place = _scrollRect->content->anchoredPos;
    const float now = i == 1 ? place.y : -place.x;
    float to = middle - view * 0.5f;
    if (method == JumpToMethod::OnScreen) to = std::clamp(now, middle + half - view, std::max(middle - half, 0.f));
    const float part = hidden > 0 ? std::clamp(to / hidden, 0.f, 1.f) : 0;
    const float target = i == 1 ? 1 - part : part;
    if (isImmediate || hidden <= 0) {
        if (hidden > 0) _scrollRect->setPosition(axis, target);
        if (onComplete) onComplete();
        return;
    }
    const Ref<engine::ScrollView> scroll = _scrollRect;
    _jumpTween = engine::tween([scroll, i] { return scroll->position()[i]; },
                               [scroll, axis](float value) { scroll->setPosition(axis, value); }, target, duration)
                     .easing(easeType)
                     .token(destroyToken())
                     .onComplete([onComplete] {
                         if (onComplete) onComplete();
                     });
}

Task<> BaseUnlimitedScroller::CleanupAsync() {
    _jumpTween.kill();
    _generated = false;
    std::vector<Cell> cells = std::exchange(_currentCells, {});
    for (Cell& idle : std::exchange(_idleCells, {})) cells.push_back(std::move(idle));
    for (const Cell& cell : cells) {
        co_await cell.go->get<ICell>()->CleanupAsync();
        Get<PoolManager>().Return(cell.go);
    }
    _cellsData.clear();
    _totalCount = 0;
}

void VerticalUnlimitedScroller::InitParams(const Rect& cell) {
    _cellPerRow = 1;
    _cellSize = {Room().x, cell.height()};
}

void HorizontalUnlimitedScroller::InitParams(const Rect& cell) {
    _cellPerRow = std::max(_totalCount, 1);
    _cellSize = {cell.width(), Room().y};
}

void GridUnlimitedScroller::InitParams(const Rect& cell) {
    _cellSize = cell.size();
    const int fitting = int((Room().x + spacing.x) / (_cellSize.x + spacing.x));
    _cellPerRow = std::max(cellPerRow > 0 ? cellPerRow : fitting, 1);
}

}  // namespace Runtime
