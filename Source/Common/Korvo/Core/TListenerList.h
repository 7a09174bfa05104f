// The list behind every event provider. While it is being walked, listeners may be added (they are called in
// the same pass) and removed (they are not called any more), the event may fire again (whoever is being
// called is left out), and the provider itself may be destroyed (the walk ends).
#pragma once

#include <memory>
#include <unordered_map>

namespace Korvo::Core {

template <class TListener>
class TListenerList {
public:
    TListenerList() = default;
    ~TListenerList() {
        for (Walk* walk = innermostWalk_; walk; walk = walk->outer)
            walk->isListGone = true;
        while (first_)
            Unlink(first_);
    }
    TListenerList(const TListenerList&) = delete;
    TListenerList& operator=(const TListenerList&) = delete;

    bool IsEmpty() const { return !first_; }

    void Add(const TListener* listener) {
        Node* node = new Node{listener, last_, nullptr, false};
        (last_ ? last_->next : first_) = node;
        last_ = node;
        if (index_) index_->emplace(listener, node);
    }

    void Remove(const TListener* listener) {
        if (index_) {
            const auto [begin, end] = index_->equal_range(listener);
            for (auto entry = begin; entry != end; ++entry)
                RemoveNode(entry->second);
            index_->erase(begin, end);
            if (index_->empty()) index_.reset();
            return;
        }
        int length = 0;
        for (Node* node = first_; node; ++length) {
            Node* next = node->next;
            if (node->listener == listener) RemoveNode(node);
            node = next;
        }
        if (length > LongestWithoutIndex) MakeIndex();
    }

    // Calls `call(listener)` for each listener, in the order of registration.
    template <class TCall>
    void ForEach(const TCall& call) {
        Walk walk(*this);
        for (Node* node = first_; node;) {
            if (node->isBusy || !node->listener) {
                node = node->next;
                continue;
            }
            BusyNode busy(walk, node);
            call(*node->listener);
            if (walk.isListGone) return;
            node = busy.Leave();
        }
    }

private:
    struct Node {
        const TListener* listener; // null once removed
        Node* previous;
        Node* next;
        bool isBusy;
    };

    // The compiler doesn't see that a walk leaves the list's pointer alone only once the list is gone.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdangling-pointer"
    struct Walk {
        explicit Walk(TListenerList& walked) : list(walked), outer(walked.innermostWalk_) {
            list.innermostWalk_ = this;
        }
        ~Walk() {
            if (!isListGone) list.innermostWalk_ = outer;
        }
        TListenerList& list;
        Walk* outer;
        bool isListGone = false;
    };
#pragma GCC diagnostic pop

    // Marks a node for the time of its call, also when the call throws.
    class BusyNode {
    public:
        BusyNode(Walk& walk, Node* node) : walk_(walk), node_(node) { node->isBusy = true; }
        ~BusyNode() {
            if (node_ && !walk_.isListGone) Leave();
        }
        // Answers the node that follows now.
        Node* Leave() {
            Node* node = node_;
            node_ = nullptr;
            Node* next = node->next;
            node->isBusy = false;
            if (!node->listener) walk_.list.Unlink(node);
            return next;
        }

    private:
        Walk& walk_;
        Node* node_;
    };

    // A walk stands on a busy node: it unlinks the node itself when the call returns.
    void RemoveNode(Node* node) {
        node->listener = nullptr;
        if (!node->isBusy) Unlink(node);
    }

    void MakeIndex() {
        index_ = std::make_unique<Index>();
        for (Node* node = first_; node; node = node->next)
            if (node->listener) index_->emplace(node->listener, node);
    }

    void Unlink(Node* node) {
        (node->previous ? node->previous->next : first_) = node->next;
        (node->next ? node->next->previous : last_) = node->previous;
        delete node;
    }

    // Thousands of a skin's widgets may follow one parameter, and all of them leave it when the skin goes.
    using Index = std::unordered_multimap<const TListener*, Node*>;
    static constexpr int LongestWithoutIndex = 100;

    std::unique_ptr<Index> index_; // of a long list: the nodes that aren't removed
    Node* first_ = nullptr;
    Node* last_ = nullptr;
    Walk* innermostWalk_ = nullptr;
};

} // namespace Korvo::Core
