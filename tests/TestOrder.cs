using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer<Dwellory.Tests.TestOrder>, TestMethodOrderer<Dwellory.Tests.TestOrder>]
[assembly: TestCaseOrderer<Dwellory.Tests.TestOrder>]

namespace Dwellory.Tests;

/// <summary>
/// Runs tests in the order of their names, the same in every checkout, so that a failure can be repeated.
/// "TEST_ORDER=7 ./test" shuffles them by that seed, to find one that depends on another.
/// </summary>
sealed class TestOrder : ITestCollectionOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> all) where T : ITestCollection =>
        Order(all, static collection => collection.TestCollectionDisplayName);

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> all) where T : ITestMethod =>
        Order(all, static method => method?.MethodName);

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> all) where T : ITestCase =>
        Order(all, static test => test.TestCaseDisplayName);

    static T[] Order<T>(IEnumerable<T> all, Func<T, string?> nameOf)
    {
        T[] ordered = [.. all.OrderBy(nameOf, StringComparer.Ordinal)];
        if (int.TryParse(Environment.GetEnvironmentVariable("TEST_ORDER"), out var seed))
            new Random(seed).Shuffle(ordered);
        return ordered;
    }
}
