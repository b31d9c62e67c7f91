using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// Goes through a level as somebody new does: with a tap every 1.2 seconds, one guest after the other, and nothing on the stove
/// before it is ordered. What such a cook can't win is unfair.
/// </summary>
/// <param name="combo">What a dish in a combo brings on average.</param>
/// <param name="secondsOf">How long a machine of the kitchen takes.</param>
/// <param name="priceOf">What a food brings.</param>
sealed class NewCook(
    Dictionary<int, FoodConfig> foods, List<CookRegionConfig> machines, CustomerTypeConfig guest, double combo,
    Func<CookRegionConfig, int> secondsOf, Func<FoodConfig, int> priceOf)
{
    const double Pace = 1.2, Tip = 0.2;
    const int Seats = 4, Dishes = 1, Likes = 2, ComboCoins = 3;

    /// <summary>What the level counts, and how many guests leave hungry.</summary>
    public (int Score, int Lost) Play(CopyConfig level, List<TimelineCustomerInfo> guests)
    {
        double score = 0, door = 0, free = 0;
        var lost = 0;
        Queue<double> seats = new(new double[Seats]);
        var gaps = guests.ConvertAll(static guest => guest.Time);
        for (var i = 0; level.TimeOut > 0 || i < guests.Count; i++)
        {
            var wishes = guests[i % guests.Count].Foods;
            // As in the game, a customer who comes again comes at a pace that was scaled already.
            var gap = gaps[i % guests.Count] *= level.GetCustomerGapTimeRatio(i);
            var came = door = Math.Max(door + gap, seats.Dequeue());
            var begin = Math.Max(came, free);
            var taps = wishes.Sum(TapsFor) * Pace;
            var served = begin + taps + wishes.Max(SecondsFor);
            if (level.TimeOut > 0 && served > level.TimeOut)
                break;
            // Each dish but the last makes the guest more patient again.
            var patience = level.GetDynamicPatient(i) + guest.ServingPatience * (wishes.Count - 1);
            var left = 1 - (served - came) / patience;
            seats.Enqueue(left > 0 ? served : came + patience);
            if (left <= 0)
            {
                lost++;
                continue;
            }
            free = begin + taps;
            score += level.LevelPassType switch
            {
                Dishes => wishes.Count,
                ComboCoins => wishes.Count * combo,
                Likes => left > guest.PatientSteps[^1] ? 1 : 0,
                _ => wishes.Sum(wish => priceOf(foods[wish])) * (1 + Tip * left) + wishes.Count * combo,
            };
        }
        return ((int)score, lost);
    }

    /// <summary>From the bowls to the guest. What is cooked takes a tap more, and what a machine pours only one.</summary>
    int TapsFor(int wish) => MachineOf(wish) is { } machine
        ? machine.SupplyMaterial == wish ? 1 : foods[wish].Ingredients.Count + 2
        : foods[wish].Ingredients.Sum(part => MachineOf(part) is { } stove && stove.SupplyMaterial != part ? 2 : 1) + 1;

    int SecondsFor(int wish) => foods[wish].Ingredients.Append(wish).Select(MachineOf).OfType<CookRegionConfig>().Select(secondsOf)
        .DefaultIfEmpty().Max();

    CookRegionConfig? MachineOf(int food) => machines.Find(machine => machine.PhaseFormulaId1 == food);
}
